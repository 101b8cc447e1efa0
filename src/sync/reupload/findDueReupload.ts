import { ChangeCloud } from "@/cloud/ChangeCloud";
import { ConnectivityService } from "@/platform/ConnectivityService";
import { locate } from "@/platform/locator";
import { withTimeout } from "@/platform/withTimeout";
import { SyncStateRepo } from "@/storage/single/SyncStateRepo";
import { UserRepo } from "@/storage/single/UserRepo";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { InitialSyncResultRepo, type ReuploadDbResult } from "@/storage/sync/InitialSyncResultRepo";

const DAY_MS = 24 * 60 * 60 * 1000;
const OLD_DAYS = 30;
const MANY_CHANGES = 100;

/**
 * Changes pile up behind the database that the account holds, and each new device has to go through them. From time to
 * time the device that sent that database is to send a new one. Only once no first sync is pending.
 */
export async function findDueReupload(): Promise<ReuploadDbResult | null> {
  const user = await locate(UserRepo).get();
  if (!user?.uid || !locate(ConnectivityService).isConnected()) return null;
  const results = locate(InitialSyncResultRepo);
  const lastApplied = (await locate(SyncStateRepo).get())?.lastAppliedDeltaUploadedAt ?? 0;

  const begun = await results.reupload.load();
  if (begun && [begun.old_db_version, begun.new_db_version].includes(user.dbVersion)) {
    // A database that was sent already has no later changes than those of that day.
    if (!begun.db_uploaded) begun.last_applied_delta_uploaded_at = lastApplied;
    await results.reupload.save(begun);
    return begun;
  }
  // Another device has replaced the data meanwhile.
  if (begun) await results.clearReupload();

  const did = await locate(DeviceIdStore).get();
  console.debug("did = ", did, "\nuploader = ", user.uploader, "\nis same = ", did === user.uploader);
  if (did !== user.uploader) return null;
  if (!user.forceReuploadDb && !(await isWorthIt(user.dbVersion))) return null;
  const due = {
    ...results.newReupload(),
    new_db_version: Date.now(),
    old_db_version: user.dbVersion,
    last_applied_delta_uploaded_at: lastApplied,
  };
  await results.reupload.save(due);
  return due;
}

async function isWorthIt(dbVersion: number): Promise<boolean> {
  const days = Math.floor((Date.now() - dbVersion) / DAY_MS);
  console.debug("lastDbUploadedAt = ", dbVersion, "\ndiff.inDays = ", days);
  if (days < OLD_DAYS) return false;
  // The reader waits for his books.
  const deltaCount = await withTimeout(locate(ChangeCloud).count(), 3_000);
  console.debug("deltaCount = ", deltaCount);
  return deltaCount >= MANY_CHANGES;
}
