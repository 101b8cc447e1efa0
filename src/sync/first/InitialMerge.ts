import type { JsonMap } from "@/model/JsonMap";
import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { StreakEventBus } from "@/state/eventBuses";
import { CountBooksUseCase } from "@/storage/books/CountBooksUseCase";
import { ImagePool } from "@/storage/copies/ImagePool";
import { MergeDatabaseUseCase } from "@/storage/copies/MergeDatabaseUseCase";
import { UserRepo } from "@/storage/single/UserRepo";
import { type InitialMergeResult, InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { fileBaseName } from "@/text/fileBaseName";
import { AccountData } from "../AccountData";
import { InitialUpload, keepSafetyCopy } from "./InitialUpload";
import { joinWithAccount } from "./joinWithAccount";
import { doStep, StepFailure, type TellStep } from "./StepFailure";

export type MergeStep = "preparing" | "downloadDb" | "downloadImage" | "merge" | "uploadImage";

/**
 * Joins the data of this device and those of the account, for both. Nothing of the account is replaced: what it lacks, it
 * gets as changes. Until both are joined, the reader's own shelf is the one that is here.
 */
export class InitialMerge {
  constructor(
    private readonly results = locate(InitialSyncResultRepo),
    private readonly account = locate(AccountData),
    private readonly user = locate(UserRepo),
  ) {}

  /** Answers as the upload does, where the account has no data. */
  async run(tell: TellStep<MergeStep>): Promise<boolean> {
    const user = await this.user.get();
    const result = (await this.results.merge.load()) ?? this.results.newMerge();
    const keep = (done: Partial<InitialMergeResult>) => this.results.merge.save(Object.assign(result, done));
    await keep({});
    if (!user?.uid) throw new StepFailure("needToLogin");
    await locate(SyncEventBus).stop();

    tell("preparing", 0);
    await doStep("preparing", async () => {
      if ((await locate(CountBooksUseCase).call()) === 0) await keep({ local_backup_uploaded: true });
      await keepSafetyCopy(this.account, "sim", "local backup for initial merge", result, keep);
      if (result.db_downloaded && !result.merged) await bringBackOwnBooks(result.local_backup_path);
      await keep({ merged: true });
    });
    tell("preparing", 1);

    tell("downloadDb", 0);
    const found = await doStep("downloadDb", () => this.fetchAccount());
    tell("downloadDb", 1);
    if (!found) return this.becomeAccount(tell);
    await doStep("downloadImage", () => this.account.downloadImages((share) => tell("downloadImage", share)));

    tell("merge", 0);
    locate(StreakEventBus).send("dontCheckCurrentStreak");
    await doStep("merge", () => joinWithAccount(found, result.is_put_back));
    // The one that the account names may have been lost: from now on it names the one that is left.
    const { version, held } = found;
    if (version !== held)
      await doStep("uploadUser", () => this.account.takeDbVersion(version, { held, withSettings: false }));
    else await this.user.save(Object.assign((await this.user.get())!, { dbVersion: version }));
    await this.results.merge.clear();
    tell("merge", 1);
    return true;
  }

  /** The account's database, and all changes behind it. Null when it has none. */
  private async fetchAccount(): Promise<FetchedAccount | null> {
    for (;;) {
      const held = await this.account.heldDbVersion();
      const versions = await this.account.getAvailableDbVersions();
      // The one that holds, else the latest that is left.
      const version = versions.includes(held) ? held : versions[0];
      if (!version) return null;
      const database = await this.account.downloadDatabaseFile(version);
      const changes = await this.account.readChanges();
      // Another device may have renewed the database meanwhile, and removed changes that this one lacks.
      if (database && (await this.account.heldDbVersion()) === held)
        return { database, changes, version, held };
    }
  }

  /** An account without data gets those of this device. */
  private async becomeAccount(tell: TellStep<MergeStep>): Promise<boolean> {
    const options = { reason: "initial merge" };
    await locate(InitialUpload).prepare(options);
    await this.results.merge.clear();
    return locate(InitialUpload).run(options, (step, progress) => {
      if (step === "database") tell("merge", progress);
      if (step === "image") tell("uploadImage", progress);
    });
  }
}

/** An older version was cut short before it could do so: only the safety copy has them. */
async function bringBackOwnBooks(copy: string): Promise<void> {
  const keepAll = { overwriteRecords: false, overwriteSettings: false };
  await new MergeDatabaseUseCase().call(await locate(FileStore).read(copy), keepAll);
  await locate(ImagePool).restoreImages(fileBaseName(copy));
}

export interface FetchedAccount {
  database: Blob;
  changes: JsonMap[];
  version: number;
  /** The one that the account names. */
  held: number;
}
