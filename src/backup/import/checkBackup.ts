import { logError } from "@/platform/log";
import { BackupArchive } from "@/storage/copies/BackupArchive";
import { translate } from "@/text/texts";
import type { PickedBackup } from "../pickBackupFile";

/** Tells at once when a file holds no library, before the reader decides anything. */
export async function checkBackup(picked: PickedBackup): Promise<PickedBackup> {
  if (!picked.file) return picked;
  try {
    await BackupArchive.open(picked.file);
    return picked;
  } catch (error) {
    logError("The file is no backup", error);
    return { file: null, message: translate("import.error.noDatabaseInZip") };
  }
}
