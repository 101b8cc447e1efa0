import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { StreakEventBus } from "@/state/eventBuses";
import { CountBooksUseCase } from "@/storage/books/CountBooksUseCase";
import { MergeDatabaseUseCase } from "@/storage/copies/MergeDatabaseUseCase";
import { UserRepo } from "@/storage/single/UserRepo";
import { type InitialMergeResult, InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { ResetSyncStateUseCase } from "@/storage/sync/ResetSyncStateUseCase";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { AccountData } from "./AccountData";
import { followAccount } from "./InitialDownload";
import { clearAccount, keepSafetyCopy, replaceAccountData } from "./InitialUpload";
import { doStep, StepFailure, type TellStep } from "./StepFailure";

export type MergeStep = "preparing" | "downloadDb" | "downloadImage" | "mergeAndUpload" | "uploadImage";

/** Joins the data of this device and those of the account, for both. */
export class InitialMerge {
  constructor(
    private readonly results = locate(InitialSyncResultRepo),
    private readonly account = locate(AccountData),
    private readonly user = locate(UserRepo),
    private readonly files = locate(FileStore),
  ) {}

  async run(tell: TellStep<MergeStep>): Promise<void> {
    const user = await this.user.get();
    const result = (await this.results.merge.load()) ?? this.results.newMerge();
    const keep = (done: Partial<InitialMergeResult>) => this.results.merge.save(Object.assign(result, done));
    if (!user?.uid) throw new StepFailure("needToLogin");
    await locate(SyncEventBus).stop();
    // Asked only once: later the shelf holds the account's books.
    const hasBooks = result.need_to_merge || (!result.db_downloaded && (await this.hasBooks()));
    await keep({
      need_to_merge: hasBooks,
      old_db_version: result.old_db_version || user.dbVersion,
      new_db_version: result.new_db_version || Date.now(),
      // The account's pictures belong to its half of the books.
      skip_delete_images: true,
    });

    tell("preparing", 0);
    await doStep("preparing", async () => {
      if (!hasBooks) await keep({ local_backup_uploaded: true });
      await keepSafetyCopy(this.account, "sim", "local backup for initial merge", result, keep);
    });
    tell("preparing", 1);

    tell("downloadDb", 0);
    if (!result.db_downloaded) await doStep("downloadDb", () => this.takeAccountDatabase(result, keep));
    if (!result.server_db_not_found) {
      locate(StreakEventBus).send("dontCheckCurrentStreak");
      if (!result.merged) await followAccount((share) => tell("downloadDb", 0.3 + share * 0.7));
      await doStep("downloadImage", () =>
        this.account.downloadImages((share) => tell("downloadImage", share)),
      );
    }
    tell("downloadDb", 1);

    if (hasBooks) await this.joinAndUpload(result, keep, tell);
    await this.results.merge.clear();
  }

  private async hasBooks(): Promise<boolean> {
    return (await locate(CountBooksUseCase).call()) > 0;
  }

  private async takeAccountDatabase(
    result: InitialMergeResult,
    keep: (done: Partial<InitialMergeResult>) => Promise<void>,
  ): Promise<void> {
    const versions = await this.account.getAvailableDbVersions();
    // The one that holds, else the latest that is left.
    const version = versions.find((each) => each === result.old_db_version) ?? versions[0];
    const database = version === undefined ? null : await this.account.downloadDatabaseFile(version);
    if (version !== undefined && !database) throw new Error("No available fallback DB versions");
    if (!database) {
      await keep({ db_downloaded: true, server_db_not_found: true, merged: true });
      return;
    }
    await this.account.replaceLocalDatabase(database);
    await keep({ db_downloaded: true, old_db_version: version, account_db_size: database.size });
  }

  private async joinAndUpload(
    result: InitialMergeResult,
    keep: (done: Partial<InitialMergeResult>) => Promise<void>,
    tell: TellStep<MergeStep>,
  ): Promise<void> {
    tell("mergeAndUpload", 0);
    if (!result.merged) {
      await doStep("uploadDb", async () => {
        const own = await this.files.read(result.local_backup_path);
        // The larger half holds where both have a record.
        const isOwnLarger = own.size > result.account_db_size;
        const choices = { overwriteRecords: isOwnLarger, overwriteSettings: isOwnLarger };
        await locate(MergeDatabaseUseCase).call(own, choices);
      });
      await keep({ merged: true });
    }
    tell("mergeAndUpload", 0.3);
    await doStep("uploadDb", async () => {
      await locate(ResetSyncStateUseCase).call({ clearResults: false });
      await clearAccount(this.account, { reason: "server backup for initial merge" }, result, keep);
    });
    tell("mergeAndUpload", 0.6);
    await replaceAccountData(this.account, result, keep, (step, progress) => {
      if (step === "database") tell("mergeAndUpload", 0.6 + progress * 0.4);
      if (step === "image") tell("uploadImage", progress);
    });
  }
}
