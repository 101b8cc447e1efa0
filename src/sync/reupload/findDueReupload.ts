import { ChangeCloud } from "@/cloud/ChangeCloud";
import { ConnectivityService } from "@/platform/ConnectivityService";
import { locate } from "@/platform/locator";
import { withTimeout } from "@/platform/withTimeout";
import { UserRepo } from "@/storage/single/UserRepo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { InitialSyncResultRepo, type ReuploadDbResult } from "@/storage/sync/InitialSyncResultRepo";
import { newDbVersion } from "../newDbVersion";
import { versionOf } from "../UpdateSyncHealthUseCase";

const DAY_MS = 24 * 60 * 60 * 1000;
const OLD_DAYS = 30;
const MANY_CHANGES = 100;
/** An account without room has none at the next start either. */
const REST_DAYS = 7;

/**
 * Changes pile up behind the database that the account holds, and each new device has to go through them. From time to
 * time the device that sent that database is to send a new one. Only once no first sync is pending.
 */
export async function findDueReupload(): Promise<ReuploadDbResult | null> {
  const user = await locate(UserRepo).get();
  if (!user?.uid || !locate(ConnectivityService).isConnected()) return null;
  const results = locate(InitialSyncResultRepo);

  const begun = await results.reupload.load();
  if (begun && [begun.old_db_version, begun.new_db_version].includes(user.dbVersion))
    return Date.now() - begun.refused_at < REST_DAYS * DAY_MS ? null : begun;
  // Another device has replaced the data meanwhile.
  if (begun) await results.clearReupload();

  if ((await locate(DeviceIdStore).get()) !== user.uploader) return null;
  if (!user.forceReuploadDb && !(await isWorthIt(user.dbVersion))) return null;
  // What this version can't read yet would be missing from the account's database.
  const parked = await locate(DeltaRepo).pendingDownloadedDeltas();
  if (parked.some((delta) => delta.modelVersion > versionOf(delta.type))) return null;
  const due = {
    ...results.newReupload(),
    new_db_version: newDbVersion(user.dbVersion),
    old_db_version: user.dbVersion,
  };
  await results.reupload.save(due);
  return due;
}

async function isWorthIt(dbVersion: number): Promise<boolean> {
  const days = Math.floor((Date.now() - dbVersion) / DAY_MS);
  if (days < OLD_DAYS) return false;
  // The reader waits for his books.
  return (await withTimeout(locate(ChangeCloud).count(), 3_000)) >= MANY_CHANGES;
}
