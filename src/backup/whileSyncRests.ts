import { locate } from "@/platform/locator";
import { UserBloc } from "@/state/UserBloc";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";

/** What the account does with pictures afterwards, and why it gets new data. */
export interface AccountOptions {
  reason: string;
  /** Pictures that only the account has stay there. */
  keepsImages?: boolean;
}

/** The upload is noted down first: data that were replaced must never meet the changes of the former ones. */
export async function whileSyncRests(work: () => Promise<unknown>, options: AccountOptions): Promise<void> {
  const { user } = locate(UserBloc);
  if (!user) return void (await work());
  const results = locate(InitialSyncResultRepo);
  const events = locate(SyncEventBus);
  await events.stop();
  await results.upload.save({
    ...results.newUpload(),
    reason: options.reason,
    skip_delete_images: options.keepsImages ?? false,
    old_db_version: user.dbVersion,
    new_db_version: Date.now(),
  });
  try {
    await work();
  } catch (error) {
    await results.upload.clear();
    events.send({ type: "start" });
    throw error;
  }
}
