import { ChangeCloud } from "@/cloud/ChangeCloud";
import { CloudError } from "@/cloud/CloudConnection";
import { CloudFunctions } from "@/cloud/CloudFunctions";
import { FileCloud } from "@/cloud/FileCloud";
import { UserCloud } from "@/cloud/UserCloud";
import { AppTab } from "@/platform/AppTab";
import { FileStore, storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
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
import { SyncMarks } from "@/storage/sync/SyncMarks";
import { ImageTransfer } from "../ImageTransfer";

const IMAGE_FOLDERS = ["verolind_data/images/books", "verolind_data/images/notes"];
const IMAGES_AT_ONCE = 6;
const MOST_DELETIONS = 4;

/** The safety copy is more than the account has room for: no reason to keep the reader's books from him. */
const TOO_LARGE = [413, 507];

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

  /** Puts the account's database in the place of the one here: all of it, or nothing. */
  async replaceLocalDatabase(content: Blob): Promise<void> {
    await whileCopiesRest(() => withIncomingDatabase(content, (incoming) => replaceLiveDatabase(incoming)));
    const [deltas, marks] = [locate(DeltaRepo), locate(SyncMarks)];
    await deltas.clear();
    // Changes that were made here before lie behind the database, and come back in their place.
    await marks.saveRepeatUpTo(Math.max(Date.now(), await deltas.lastCreatedAt()));
    const state = await locate(SyncStateRepo).get();
    await marks.saveLastDownloaded(state?.lastAppliedDeltaUploadedAt ?? 0);
  }

  async deleteAccountDeltas(): Promise<void> {
    for (let deletions = 0; (await this.changes.count()) > 0; deletions++) {
      if (deletions === MOST_DELETIONS || !(await this.functions.deleteDeltas()))
        throw new Error("Failed to delete deltas");
    }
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
      if (!(error instanceof CloudError && TOO_LARGE.includes(error.status))) throw error;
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

  /** Those that the account lacks. */
  async uploadImages(tellShare: TellShare): Promise<void> {
    const present = await this.listAccountCloudImages();
    const missing = (await this.localImages()).filter(({ path, size }) => present.get(path) !== size);
    const paths = missing.map(({ path }) => path);
    await this.transfer(paths, (path) => this.images.uploadImageFile(path), tellShare);
  }

  /** Those that are not here. */
  async deleteOtherImages(tellShare: TellShare): Promise<void> {
    const local = new Set((await this.localImages()).map(({ path }) => path));
    const others = [...(await this.listAccountCloudImages()).keys()].filter((path) => !local.has(path));
    await this.transfer(others, (path) => this.files.delete(path), tellShare);
  }

  /** From now on the account's data are those of this version, and its other devices fetch them. */
  async useDbVersion(version: number, { withSettings = true } = {}): Promise<void> {
    const user = await this.user.get();
    if (!user) throw new Error("Nobody is signed in");
    const did = await this.deviceId.get();
    user.dbVersion = version;
    user.uploader = did;
    user.forceReuploadDb = false;
    user.touch();
    const settings = (await locate(SettingsRepo).get())?.toJson() ?? null;
    const { updated_at } = user.toJson();
    const news = { dbVersion: version, uploader: did, force_reupload_db: false, updated_at };
    if (await this.document.read())
      await this.document.update(withSettings ? { ...news, settings } : news, did);
    else await this.document.write({ ...user.toJson(), settings }, did);
    await this.user.save(user);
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
