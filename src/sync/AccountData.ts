import { ChangeCloud } from "@/cloud/ChangeCloud";
import { CloudError } from "@/cloud/CloudConnection";
import { CloudFunctions } from "@/cloud/CloudFunctions";
import { FileCloud } from "@/cloud/FileCloud";
import { UserCloud } from "@/cloud/UserCloud";
import type { JsonMap } from "@/model/JsonMap";
import { SyncStateModel } from "@/model/sync/SyncStateModel";
import { AppTab } from "@/platform/AppTab";
import { FileStore, storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { shownImages } from "@/storage/copies/deleteDanglingImages";
import { forEachAtOnce } from "@/storage/copies/forEachAtOnce";
import { replaceLiveDatabase } from "@/storage/copies/replaceLiveDatabase";
import { whileCopiesRest } from "@/storage/copies/whileCopiesRest";
import { withIncomingDatabase } from "@/storage/copies/withIncomingDatabase";
import { MainDatabase } from "@/storage/databases";
import { SettingsRepo } from "@/storage/single/SettingsRepo";
import { SyncStateRepo } from "@/storage/single/SyncStateRepo";
import { UserRepo } from "@/storage/single/UserRepo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { KnownChangeRepo } from "@/storage/sync/KnownChangeRepo";
import { SyncMarks } from "@/storage/sync/SyncMarks";
import { fileBaseName } from "@/text/fileBaseName";
import { ImageTransfer } from "./ImageTransfer";

const IMAGE_FOLDERS = ["verolind_data/images/books", "verolind_data/images/notes"];
const IMAGES_AT_ONCE = 6;
const MOST_VERSIONS = 50;
const WEEK_MS = 7 * 24 * 60 * 60 * 1000;

/** Whether the account has no room for a file. */
export const isOutOfRoom = (error: unknown): boolean =>
  error instanceof CloudError && [413, 507].includes(error.status);

/** Whether it will have none for the next one, either: only that file may have been too large. */
export const isAccountFull = (error: unknown): boolean => error instanceof CloudError && error.status === 507;

type TellShare = (share: number) => void;

/** What an account keeps as a whole: its database, its pictures, and which version of them holds. */
export class AccountData {
  constructor(
    private readonly files = locate(FileCloud),
    private readonly changes = locate(ChangeCloud),
    private readonly functions = locate(CloudFunctions),
    private readonly document = locate(UserCloud),
    private readonly images = locate(ImageTransfer),
    private readonly localFiles = locate(FileStore),
    private readonly user = locate(UserRepo),
    private readonly deviceId = locate(DeviceIdStore),
  ) {}

  /** The databases that the account still has, the latest first. */
  async getAvailableDbVersions(): Promise<number[]> {
    const versions = (await this.files.list("db")).map(({ name }) => Number(name));
    return versions.filter(Number.isInteger).sort((a, b) => b - a);
  }

  /** The one that holds; 0 when the account has never had any. */
  async heldDbVersion(): Promise<number> {
    return Number((await this.document.read())?.dbVersion ?? 0);
  }

  async downloadDatabaseFile(version: number): Promise<Blob | null> {
    const packed = await this.files.get(`db/${version}`);
    return packed && new Response(packed.stream().pipeThrough(new DecompressionStream("gzip"))).blob();
  }

  /** Packed, it is a sixth of its size. */
  async uploadDatabaseFile(version: number): Promise<void> {
    const bytes = await locate(AppTab).databases.read(locate(MainDatabase).path);
    const packed = new Blob([bytes]).stream().pipeThrough(new CompressionStream("gzip"));
    await this.files.put(`db/${version}`, await new Response(packed).blob());
  }

  async deleteDatabaseFile(version: number): Promise<void> {
    if (version > 0) await this.files.delete(`db/${version}`);
  }

  /** Puts the account's database in the place of the one here: all of it, or nothing. What waits to be sent goes, or stays. */
  async replaceLocalDatabase(content: Blob, { keepsUnsent }: { keepsUnsent: boolean }): Promise<void> {
    // The latest changes still lie in the live database.
    if (keepsUnsent) await locate(DeltaRepo).collect();
    const included = await whileCopiesRest(() =>
      withIncomingDatabase(content, async (incoming) => {
        const state = await new SyncStateRepo(incoming).get();
        await replaceLiveDatabase(incoming);
        return state?.lastAppliedDeltaUploadedAt ?? 0;
      }),
    );
    await locate(DeltaRepo).clear({ keepsCollected: keepsUnsent });
    await this.followFrom(included);
  }

  /**
   * Follows the account from the database that is here by now. Nothing waits to be sent, but for what was written into it.
   */
  async followFrom(uploadedAt: number): Promise<void> {
    const [deltas, marks] = [locate(DeltaRepo), locate(SyncMarks)];
    // Changes that were made here before lie behind the database, and come back in their place.
    await marks.saveRepeatUpTo(Math.max(Date.now(), await deltas.lastCreatedAt()));
    await marks.saveLastDownloaded(uploadedAt);
    // The account has them, or they come back.
    await locate(KnownChangeRepo).clear({ notify: false });
    await locate(SyncStateRepo).save(new SyncStateModel(uploadedAt));
  }

  async backupUserData(reason: string): Promise<void> {
    if (!(await this.functions.backupUserData("", reason))) throw new Error("Failed to backup server data");
  }

  /** Sends an archive of what is on this device, before it is replaced. */
  async uploadLocalBackupToServer(archive: Blob, reason: string): Promise<void> {
    const backupId = await this.functions.setBackupZipDoc("", reason);
    try {
      await this.files.put(`backup/${backupId}`, archive);
    } catch (error) {
      await this.functions.deleteBackupZipDoc(backupId).catch((failure) => logError(`e = ${failure}`));
      // No reason to keep the reader's books from him.
      if (!isOutOfRoom(error)) throw error;
      logError("The safety copy stays on this device alone", error);
    }
  }

  /** By their paths, as records name them, each with its size. */
  async listAccountCloudImages(): Promise<Map<string, number>> {
    const lists = await Promise.all(IMAGE_FOLDERS.map((folder) => this.files.list(folder)));
    return new Map(
      lists.flatMap((list, index) => list.map(({ name, size }) => [`${IMAGE_FOLDERS[index]}/${name}`, size])),
    );
  }

  async downloadImages(tellShare: TellShare): Promise<void> {
    const paths = [...(await this.listAccountCloudImages()).keys()];
    await this.transfer(paths, (path) => this.images.downloadImageFile(path), tellShare);
  }

  /** Those that the account lacks. Answers the ones that it has no room for. */
  async uploadImages(tellShare: TellShare): Promise<string[]> {
    const present = await this.listAccountCloudImages();
    const missing = (await this.localImages()).filter(({ path, size }) => present.get(path) !== size);
    const paths = missing.map(({ path }) => path);
    const left: string[] = [];
    let isFull = false;
    const upload = async (path: string) => {
      try {
        if (!isFull) return await this.images.uploadImageFile(path);
      } catch (error) {
        if (!isOutOfRoom(error)) throw error;
        isFull ||= isAccountFull(error);
      }
      left.push(path);
    };
    await this.transfer(paths, upload, tellShare);
    return left;
  }

  /** Those of the account that are neither here nor shown by a record. */
  async otherImages(): Promise<string[]> {
    const paths = [...(await this.localImages()).map(({ path }) => path), ...(await shownImages())];
    const needed = new Set(paths.map(fileBaseName));
    const present = [...(await this.listAccountCloudImages()).keys()];
    return present.filter((path) => !needed.has(fileBaseName(path)));
  }

  /** Those that came with changes after a time. */
  async imagesOfChanges(after: number): Promise<Set<string>> {
    const operations = (await this.readChanges(after)).flatMap(
      ({ image_operations }) => image_operations ?? [],
    );
    return new Set(operations.map(({ file_path }) => file_path));
  }

  deleteImages(paths: readonly string[], tellShare: TellShare): Promise<void> {
    return this.transfer(paths, (path) => this.images.deleteImageFile(path), tellShare);
  }

  /**
   * From now on the account's data are those of this version, and its other devices fetch them. `held` is the version that they
   * take the place of: when another device was first, nothing changes, and the answer is false.
   */
  async takeDbVersion(version: number, { held, withSettings = true }: VersionChange): Promise<boolean> {
    const user = await this.user.get();
    if (!user) throw new Error("Nobody is signed in");
    const did = await this.deviceId.get();
    user.dbVersion = version;
    user.uploader = did;
    user.forceReuploadDb = false;
    user.touch();
    const settings = (await locate(SettingsRepo).get())?.toJson() ?? null;
    const { updated_at } = user.toJson();
    const document = await this.document.read();
    // By these a device tells data that took the place of its own from an account that was put back to an earlier state.
    const replaced: number[] = Array.isArray(document?.replaced_db_versions)
      ? document.replaced_db_versions
      : [];
    const news = {
      dbVersion: version,
      replaced_db_versions: [...replaced, held].slice(-MOST_VERSIONS),
      uploader: did,
      force_reupload_db: false,
      updated_at,
    };
    try {
      if (document)
        await this.document.update(withSettings ? { ...news, settings } : news, did, { dbVersion: held });
      else await this.document.write({ ...user.toJson(), settings }, did);
    } catch (error) {
      if (!(error instanceof CloudError && error.code === "changed")) throw error;
      // Or the answer to an earlier try was lost.
      if ((await this.heldDbVersion()) !== version) return false;
    }
    await this.user.save(user);
    return true;
  }

  /** All that the account has, in the order in which it took them; those after a time, if one is given. */
  async readChanges(after = 0): Promise<JsonMap[]> {
    const changes: JsonMap[] = [];
    for (;;) {
      const last = changes.at(-1)?.uploaded_at ?? after;
      const page = await this.changes.read({ after: last, limit: 100 });
      if (page.length === 0) return changes;
      changes.push(...page);
    }
  }

  /** Up to when the account had taken changes at a time of this device's clock; by now, without one. */
  newestChange(time: number): Promise<number> {
    return this.changes.lastTime(time > 0 ? Date.now() - time : 0);
  }

  /**
   * The account's database holds them by now, or has taken their place. The latest stay for a while, though nobody reads them any
   * more: a device that got no answer sends its changes once more, and the server has to know them still.
   */
  async deleteChangesUntil(uploadedAt: number): Promise<void> {
    if (uploadedAt > WEEK_MS) await this.changes.deleteUntil(uploadedAt - WEEK_MS);
  }

  private async localImages(): Promise<{ path: string; size: number }[]> {
    const found = await Promise.all(
      IMAGE_FOLDERS.map(async (folder) => {
        const files = await this.localFiles.filesIn(storedPath(folder));
        return files.map(({ path, size }) => ({ path: `${folder}/${path.split("/").at(-1)}`, size }));
      }),
    );
    return found.flat();
  }

  private async transfer(
    paths: readonly string[],
    move: (path: string) => Promise<void>,
    tellShare: TellShare,
  ): Promise<void> {
    let done = 0;
    tellShare(paths.length === 0 ? 1 : 0);
    await forEachAtOnce(paths, IMAGES_AT_ONCE, async (path) => {
      await move(path);
      tellShare(++done / paths.length);
    });
  }
}

interface VersionChange {
  held: number;
  withSettings?: boolean;
}
