import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { deleteDanglingImages } from "@/storage/copies/deleteDanglingImages";
import { localBackupFolder } from "@/storage/copies/localBackupFolders";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { ZipLocalBackupUseCase } from "@/storage/copies/ZipLocalBackupUseCase";
import { UserRepo } from "@/storage/single/UserRepo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { InitialSyncResultRepo, type InitialUploadResult } from "@/storage/sync/InitialSyncResultRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { AccountData } from "../AccountData";
import { newDbVersion } from "../newDbVersion";
import { UploadImageOnlyDeltas } from "../UploadImageOnlyDeltas";
import { doStep, StepFailure, type TellStep } from "./StepFailure";

export type UploadStep = "preparing" | "database" | "deleteImage" | "image" | "user";

export interface UploadOptions {
  /** What led here, for the copies that the server keeps. */
  reason: string;
  /** The reader has said that what the account holds is to go. Otherwise the data only go to an account without any. */
  replacesAccount?: boolean;
}

/** Makes the data of this device those of the account. */
export class InitialUpload {
  constructor(
    private readonly results = locate(InitialSyncResultRepo),
    private readonly account = locate(AccountData),
    private readonly user = locate(UserRepo),
  ) {}

  /** From here on the next start goes on with it, whatever becomes of the app. */
  async prepare({ reason, replacesAccount = false }: UploadOptions): Promise<InitialUploadResult> {
    const result =
      (await this.results.upload.load()) ??
      this.results.newUpload({
        reason,
        old_db_version: (await this.user.get())?.dbVersion ?? 0,
        replaces_account: replacesAccount,
        chosen_at: Date.now(),
      });
    await this.results.upload.save(result);
    return result;
  }

  /** Answers whether they are that now. If not, another device was first, and the next start goes on from there. */
  async run(options: UploadOptions, tell: TellStep<UploadStep>): Promise<boolean> {
    const result = await this.prepare(options);
    const user = await this.user.get();
    const keep = (done: Partial<InitialUploadResult>) =>
      this.results.upload.save(Object.assign(result, done));
    if (!user?.uid) throw new StepFailure("needToLogin");
    await locate(SyncEventBus).stop();

    tell("preparing", 0);
    const meeting = await doStep("preparing", async () => {
      const meeting = await this.meet(result);
      if (meeting !== "send") return meeting;
      await keepSafetyCopy(this.account, "siu", "local backup for initial upload", result, keep);
      tell("preparing", 0.5);
      if (result.replaces_account && !result.is_server_backed_up)
        await this.account.backupUserData(result.reason);
      await keep({ is_server_backed_up: true });
      return meeting;
    });
    tell("preparing", 1);
    // Those of other devices that come from now on belong to the new data.
    const unneeded = result.replaces_account
      ? await doStep("preparing", () => this.account.otherImages())
      : [];
    if (meeting === "send") await this.sendData(result, keep, tell);
    const { new_db_version: version, old_db_version: held } = result;
    const isTaken =
      meeting !== "late" && (await doStep("uploadUser", () => this.account.takeDbVersion(version, { held })));
    if (isTaken) {
      await this.removeOldData(result, unneeded, tell);
      // A backup may have come without its pictures.
      const tellShare = (share: number) => tell("user", 0.2 + share * 0.8);
      await doStep("uploadImage", () => this.account.downloadImages(tellShare));
    } else if (result.replaces_account) {
      // Not what the reader wanted to see gone: he is asked anew whose books are to stay.
      await this.results.setSelectorNotFinished(true);
    } else {
      await this.results.merge.save(this.results.newMerge());
    }
    await this.results.upload.clear();
    tell("user", 1);
    return isTaken;
  }

  private async meet({
    new_db_version,
    old_db_version,
    replaces_account,
  }: InitialUploadResult): Promise<"send" | "name" | "late"> {
    const held = await this.account.heldDbVersion();
    // The answer to an earlier try was lost, or another device has taken up its data. What was written since waits as changes.
    if (new_db_version > 0 && held === new_db_version) return "name";
    if (replaces_account) return held === old_db_version ? "send" : "late";
    const versions = await this.account.getAvailableDbVersions();
    // Another device was first. Lower ones can be earlier tries of this one, which would undo what was written since.
    return versions.some((version) => version > new_db_version) ? "late" : "send";
  }

  /**
   * The pictures first: other devices may take a database up before the account names it. Those without room follow: in a full
   * account, the old data make some, which stay until the new ones hold.
   */
  private async sendData(result: InitialUploadResult, keep: Keep, tell: TellUpload): Promise<void> {
    const late = await doStep("uploadImage", () =>
      this.account.uploadImages((share) => tell("image", share)),
    );
    tell("database", 0);
    await doStep("uploadDb", async () => {
      if (result.replaces_account) {
        const { replaces_until: known, chosen_at } = result;
        await keep({ replaces_until: Math.max(known, await this.account.newestChange(chosen_at)) });
        // An earlier try would take up its room for ever. Other devices go by the database that the account names.
        await this.account.deleteDatabaseFile(result.new_db_version);
      }
      // One that was sent before may be gone by now, and lacks what the reader has written since.
      const version = newDbVersion(await this.account.heldDbVersion(), result.new_db_version);
      await keep({ new_db_version: version });
      // All that waits here goes up with the database, but for pictures: should another device take up this one, and be first, it
      // hears of them still.
      await locate(DeltaRepo).clear({ keepsPictures: true });
      await locate(UploadImageOnlyDeltas).sendLater(late);
      await this.account.followFrom(result.replaces_until);
      await this.account.uploadDatabaseFile(version);
    });
    tell("database", 1);
    tell("user", 0.2);
  }

  /** Of the changes, only those go that the new data take the place of. */
  private async removeOldData(
    { old_db_version, replaces_until }: InitialUploadResult,
    images: readonly string[],
    tell: TellUpload,
  ): Promise<void> {
    try {
      await this.account.deleteChangesUntil(replaces_until);
      const shown = images.length > 0 ? await this.account.imagesOfChanges(replaces_until) : new Set();
      const unneeded = images.filter((path) => !shown.has(path));
      if (unneeded.length > 0)
        await this.account.deleteImages(unneeded, (share) => tell("deleteImage", share));
      await this.account.deleteDatabaseFile(old_db_version);
    } catch (error) {
      // The server removes by itself what no account names any more.
      logError("The old data stay on the server for a while", error);
    }
  }
}

type Keep = (done: Partial<InitialUploadResult>) => Promise<void>;
type TellUpload = TellStep<Exclude<UploadStep, "preparing">>;

/** On the device, and with the server. */
export async function keepSafetyCopy(
  account: AccountData,
  name: string,
  reason: string,
  result: Pick<InitialUploadResult, "local_backup_path" | "local_backup_uploaded">,
  keep: (done: Partial<typeof result>) => Promise<void>,
): Promise<void> {
  const files = locate(FileStore);
  if (!result.local_backup_path || !(await files.exists(result.local_backup_path))) {
    await deleteDanglingImages({ force: true });
    const copy = `${name}_${Date.now()}.db`;
    await locate(MakeLocalBackupUseCase).call(localBackupFolder, copy);
    await keep({ local_backup_path: `${documentsPath}/${localBackupFolder}/${copy}` });
  }
  if (result.local_backup_uploaded) return;
  const archive = await locate(ZipLocalBackupUseCase).call(await files.read(result.local_backup_path));
  await account.uploadLocalBackupToServer(archive, reason);
  await keep({ local_backup_uploaded: true });
}
