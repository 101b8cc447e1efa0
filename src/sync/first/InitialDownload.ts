import { locate } from "@/platform/locator";
import { StreakEventBus } from "@/state/eventBuses";
import { CountBooksUseCase } from "@/storage/books/CountBooksUseCase";
import { localBackupFolder } from "@/storage/copies/localBackupFolders";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { ZipLocalBackupUseCase } from "@/storage/copies/ZipLocalBackupUseCase";
import { UserRepo } from "@/storage/single/UserRepo";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { AccountData, isOutOfRoom } from "../AccountData";
import { ApplyDownloadedDeltasUseCase } from "../ApplyDownloadedDeltasUseCase";
import { DownloadDeltas } from "../DownloadDeltas";
import { UploadDeltas } from "../UploadDeltas";
import { UploadImageOnlyDeltas } from "../UploadImageOnlyDeltas";
import { doStep, StepFailure, type TellStep } from "./StepFailure";

export type DownloadStep = "database" | "image";

/** Puts the account's data in the place of those on this device. */
export class InitialDownload {
  constructor(
    private readonly results = locate(InitialSyncResultRepo),
    private readonly account = locate(AccountData),
    private readonly user = locate(UserRepo),
  ) {}

  /** `replacesOwnData` when the data here never belonged to the account. */
  async run({ replacesOwnData }: { replacesOwnData: boolean }, tell: TellStep<DownloadStep>): Promise<void> {
    const result = (await this.results.download.load()) ?? this.results.newDownload();
    result.replaces_own_data ||= replacesOwnData;
    const keep = (done: Partial<typeof result>) => this.results.download.save(Object.assign(result, done));
    await keep({});
    const user = await this.user.get();
    if (!user?.uid) throw new StepFailure("needToLogin");
    await locate(SyncEventBus).stop();
    tell("database", 0);

    if (!result.is_local_backed_up) {
      await doStep("backup", () => this.backUp(result.replaces_own_data));
      await keep({ is_local_backed_up: true });
    }
    tell("database", 0.2);
    if (!result.db_downloaded) {
      await doStep("downloadDb", async () => {
        if (!result.replaces_own_data) await sendAllThatWaits();
        const dbVersion = await this.account.heldDbVersion();
        // The device that opened the account has not come to its end.
        if (dbVersion === 0) throw new StepFailure("stillSending");
        const database = await this.account.downloadDatabaseFile(dbVersion);
        if (!database) throw new Error(`The account has no data of the version ${dbVersion}`);
        await this.user.save(Object.assign(user, { dbVersion }));
        await this.account.replaceLocalDatabase(database, { keepsUnsent: !result.replaces_own_data });
      });
      await keep({ db_downloaded: true });
    }
    tell("database", 0.4);
    locate(StreakEventBus).send("dontCheckCurrentStreak");
    await followAccount((progress) => tell("database", 0.4 + progress * 0.6));
    // What the account refuses is nowhere else.
    await doStep("downloadDelta", () => locate(ApplyDownloadedDeltasUseCase).repeatUnsent());
    tell("database", 1);
    await doStep("downloadImage", () => this.account.downloadImages((share) => tell("image", share)));
    await this.results.download.clear();
  }

  private async backUp(isSent: boolean): Promise<void> {
    const copy = await locate(MakeLocalBackupUseCase).call(localBackupFolder, `sid_${Date.now()}.db`);
    if (!isSent || (await locate(CountBooksUseCase).call()) === 0) return;
    const archive = await locate(ZipLocalBackupUseCase).call(copy);
    await this.account.uploadLocalBackupToServer(archive, "Initial Download");
  }
}

/** The account has these changes, then, and they come back with the others. Those that have no room stay here. */
async function sendAllThatWaits(): Promise<void> {
  try {
    await locate(UploadDeltas).call({ ignoreBackoff: true });
    await locate(UploadImageOnlyDeltas).call();
    // Of pictures that came late, the other devices learn by changes of their own.
    await locate(UploadDeltas).call({ ignoreBackoff: true });
  } catch (error) {
    if (!isOutOfRoom(error)) throw error;
  }
}

/** Applies all that the account has taken since its database was stored. */
export async function followAccount(tellShare: (share: number) => void): Promise<void> {
  await doStep("downloadDelta", () => locate(DownloadDeltas).call());
  tellShare(0.5);
  await doStep("downloadDelta", async () => {
    if (!(await locate(ApplyDownloadedDeltasUseCase).call())) throw new Error("Unstable network connection");
  });
  tellShare(1);
}
