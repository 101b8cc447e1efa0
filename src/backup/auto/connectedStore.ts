import { locate } from "@/platform/locator";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import type { BackupStore } from "../cloud/BackupStore";
import { DriveBackupStore } from "../drive/DriveBackupStore";
import { GoogleBackupAccount } from "../drive/GoogleBackupAccount";
import { ICloudBackupStore } from "../icloud/ICloudBackupStore";
import { ICloudFolder } from "../icloud/ICloudFolder";

/** Where the reader keeps his backups, without asking him anything. Null when no account is connected. */
export async function connectedStore(): Promise<BackupStore | null> {
  if (await locate(PreferencesRepo).getBool("is_using_icloud")) {
    await locate(ICloudFolder).open({ asks: false });
    return locate(ICloudBackupStore);
  }
  return (await locate(GoogleBackupAccount).signInSilently()) && locate(DriveBackupStore);
}
