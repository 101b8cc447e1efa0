import { locate } from "@/platform/locator";
import { UserBloc } from "@/state/UserBloc";
import { UserRepo } from "@/storage/single/UserRepo";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { KnownChangeRepo } from "@/storage/sync/KnownChangeRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { SyncMarks } from "@/storage/sync/SyncMarks";

/** For a merge, whose changes travel afterwards. The app starts anew then, and the sync with it. */
export async function whileSyncRests(work: () => Promise<unknown>): Promise<void> {
  const events = locate(SyncEventBus);
  await events.stop();
  try {
    await work();
  } catch (error) {
    events.send({ type: "start" });
    throw error;
  }
}

/**
 * For a restore, which the account gets as a whole. The upload is noted down first: data that were replaced must never meet
 * the changes of the former ones. It counts only once the restored data are there.
 */
export async function whileReplacing(work: () => Promise<unknown>, reason: string): Promise<void> {
  if (!locate(UserBloc).user) return void (await work());
  const results = locate(InitialSyncResultRepo);
  const { upload } = results;
  await whileSyncRests(async () => {
    const [earlier, now] = [await upload.load(), Date.now()];
    await upload.save(
      results.newUpload({
        reason,
        earlier,
        old_db_version: (await locate(UserRepo).get())?.dbVersion ?? 0,
        replaces_account: true,
        restore_id: now,
        // Also what others have sent since a restore that still waits.
        chosen_at: (earlier?.replaces_account && earlier.chosen_at) || now,
        replaces_until: await lastMetChange(),
      }),
    );
    try {
      await work();
    } catch (error) {
      if (earlier) await upload.save(earlier);
      else await upload.clear();
      throw error;
    }
  });
}

/** When the account took the last change that this device has sent or fetched. */
async function lastMetChange(): Promise<number> {
  const newest = await locate(KnownChangeRepo).newest();
  return Math.max(newest?.uploadedAt ?? 0, await locate(SyncMarks).lastDownloaded());
}
