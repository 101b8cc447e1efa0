import type { JsonMap } from "@/model/JsonMap";
import { locate } from "@/platform/locator";
import { CountBooksUseCase } from "../books/CountBooksUseCase";
import { JsonPreference } from "../JsonPreference";
import { PreferencesRepo } from "../PreferencesRepo";

const SELECTOR = "sync_initial_selector_not_finished";
const REUPLOAD = "sync_reupload_result";

/** How far each way of meeting an account has come. One that was cut short goes on behind its last finished step. */
const freshUpload = {
  /** What led to it, for the copies that the server keeps. */
  reason: "splash",
  /** The account's data that these are to take the place of; 0 for none. When it has others by then, the reader is asked. */
  old_db_version: 0,
  new_db_version: 0,
  /** The safety copy of this device. */
  local_backup_path: "",
  local_backup_uploaded: false,
  is_server_backed_up: false,
  /** The reader has said that what the account holds is to go. */
  replaces_account: false,
  /** When that was, by the clock of this device. What others send from then on stays, however late the upload goes. */
  chosen_at: 0,
  /** When the account took the last change that goes with its old data. */
  replaces_until: 0,
  /** Names the restore that led to it; 0 for none. The upload counts only once the data here bear this name. */
  restore_id: 0,
  /** An upload that waited before this one, should this one come to nothing. */
  earlier: null as JsonMap | null,
};

const freshDownload = {
  is_local_backed_up: false,
  db_downloaded: false,
  /** The data of this device never belonged to the account: its changes are not sent there. */
  replaces_own_data: false,
};

const freshMerge = {
  local_backup_path: "",
  local_backup_uploaded: false,
  /** Older versions put the account's data here first, and joined the reader's own to them later. */
  db_downloaded: false,
  merged: false,
  /** The server was put back to an earlier state: the account's half may be older than what it once had from here. */
  is_put_back: false,
};

/** How far a new database has come that takes the place of the account's old one, and of the changes behind that. */
const freshReupload = {
  server_data_backed_up: false,
  user_updated: false,
  old_db_deleted: false,
  delete_delta_requested: false,
  new_db_version: 0,
  old_db_version: 0,
  /** Up to here the new database holds all changes. */
  last_applied_delta_uploaded_at: 0,
  /** When the account had no room for it. */
  refused_at: 0,
};

export type ReuploadDbResult = typeof freshReupload;
export type InitialUploadResult = typeof freshUpload;
export type InitialDownloadResult = typeof freshDownload;
export type InitialMergeResult = typeof freshMerge;

/** Remembers an unfinished first sync, whatever becomes of the app. */
export class InitialSyncResultRepo {
  readonly upload: JsonPreference<InitialUploadResult>;
  readonly download: JsonPreference<InitialDownloadResult>;
  readonly merge: JsonPreference<InitialMergeResult>;
  /** No first sync: the device and its account go on as they are until it is done. */
  readonly reupload: JsonPreference<ReuploadDbResult>;

  constructor(private readonly preferences = locate(PreferencesRepo)) {
    const kept = <T extends JsonMap>(key: string, fresh: T) =>
      new JsonPreference<T>(preferences, key, {
        fromJson: (map) => ({ ...fresh, ...map }),
        toJson: (result) => result,
      });
    this.upload = kept("sync_initial_upload_result", freshUpload);
    this.download = kept("sync_initial_download_result", freshDownload);
    this.merge = kept("sync_initial_merge_result", freshMerge);
    this.reupload = kept(REUPLOAD, freshReupload);
  }

  newDownload(): InitialDownloadResult {
    return { ...freshDownload };
  }

  newUpload(fields: Partial<InitialUploadResult> = {}): InitialUploadResult {
    return { ...freshUpload, ...fields };
  }

  newMerge(fields: Partial<InitialMergeResult> = {}): InitialMergeResult {
    return { ...freshMerge, ...fields };
  }

  newReupload(): ReuploadDbResult {
    return { ...freshReupload };
  }

  /** Whether the reader was asked how device and account are to meet, and has not answered. */
  async isSelectorNotFinished(): Promise<boolean> {
    return (await this.preferences.getBool(SELECTOR)) ?? false;
  }

  async setSelectorNotFinished(isOpen: boolean): Promise<void> {
    await this.preferences.setBool(SELECTOR, isOpen);
  }

  /** Whether one of them was begun and has not come to its end. */
  async isPending(): Promise<boolean> {
    const results = await Promise.all([this.upload.load(), this.download.load(), this.merge.load()]);
    return results.some((result) => result !== null) || this.isSelectorNotFinished();
  }

  /** The reader goes back to his books before it is done: what he changes there must not be missing later. */
  async putOff(): Promise<void> {
    const download = await this.download.load();
    if (!download || download.db_downloaded) return;
    if (!download.replaces_own_data) return this.download.save({ ...download, is_local_backed_up: false });
    // He has not given up what he writes from now on: it joins the account's books, or he is asked again whose are to stay.
    const isEmpty = (await locate(CountBooksUseCase).call()) === 0;
    await (isEmpty ? this.merge.save(this.newMerge()) : this.setSelectorNotFinished(true));
    await this.download.clear();
  }

  async clear(): Promise<void> {
    await Promise.all([this.upload.clear(), this.keepUploadAlone()]);
  }

  /** No other way of meeting the account is open any more. */
  async keepUploadAlone(): Promise<void> {
    await Promise.all([this.download.clear(), this.merge.clear(), this.preferences.remove(SELECTOR)]);
  }

  async clearReupload(): Promise<void> {
    await this.preferences.remove(REUPLOAD);
  }
}
