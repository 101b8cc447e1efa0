import type { UserModel } from "@/model/sync/UserModel";
import { locate } from "@/platform/locator";
import { CountBooksUseCase } from "@/storage/books/CountBooksUseCase";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { pushPage, replaceAllPages } from "@/ui/navigation/navigator";

interface KnownUser {
  before: UserModel | null;
  after: UserModel | null;
}

/**
 * Goes on with a first sync that was cut short, in the place of all pages. Answers whether there was one: the account
 * counts as met anew when another device has replaced its data.
 */
export async function resumeFirstSync({ before, after }: KnownUser): Promise<boolean> {
  // Deleted on another device: the main page tells the reader.
  if (after && !after.active) return false;
  const results = locate(InitialSyncResultRepo);
  const [upload, reupload] = [await results.upload.load(), await results.reupload.load()];
  // An upload of our own gives the account a new version, too.
  const isOwn = upload !== null || reupload?.new_db_version === after?.dbVersion;
  const isReplaced = before && after && before.dbVersion !== after.dbVersion && !isOwn;
  if (after && (await results.isSelectorNotFinished()) && !(await chooseDownloadIfEmpty()))
    void replaceAllPages("sync_initial_selector");
  else if (after && (await results.merge.load())) void replaceAllPages("sync_initial_merge");
  else if (after && upload) void replaceAllPages("sync_initial_upload", { reason: upload.reason });
  else if (after && (isReplaced || (await results.download.load())))
    void replaceAllPages("sync_initial_download", { uploadLocalBackup: false });
  else return false;
  return true;
}

/** After a sign-in to an account that has data. `onLeft` runs when the reader goes back without a choice. */
export async function openInitialSyncAfterSignIn(onLeft?: () => void): Promise<void> {
  const upload = await locate(InitialSyncResultRepo).upload.load();
  if (upload) void pushPage("sync_initial_upload", { reason: "sign in" });
  else if (await chooseDownloadIfEmpty()) void pushPage("sync_initial_download", { uploadLocalBackup: true });
  else void pushPage("sync_initial_selector", { onLeft });
}

/** Nobody has to say which books are his when there are none on this device: it gets those of the account. */
async function chooseDownloadIfEmpty(): Promise<boolean> {
  if ((await locate(CountBooksUseCase).call()) > 0) return false;
  await chooseAccountData();
  return true;
}

/** The account's data are to take the place of those on this device. */
export async function chooseAccountData(): Promise<void> {
  const results = locate(InitialSyncResultRepo);
  await results.download.save({ ...results.newDownload(), replaces_own_data: true });
  // An earlier answer, of a device that was stopped before the question counted as answered.
  await results.upload.clear();
  await results.setSelectorNotFinished(false);
}

/** Joins the data of this device with those of the account. */
export async function openInitialMerge(): Promise<void> {
  const results = locate(InitialSyncResultRepo);
  if (!(await results.merge.load())) await results.merge.save(results.newMerge());
  // The question whose books are to stay is answered: both.
  await results.setSelectorNotFinished(false);
  void pushPage("sync_initial_merge");
}
