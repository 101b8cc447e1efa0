import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { deleteDanglingImages } from "@/storage/copies/deleteDanglingImages";
import { localBackupFolder } from "@/storage/copies/localBackupFolders";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { ZipLocalBackupUseCase } from "@/storage/copies/ZipLocalBackupUseCase";
import { UserRepo } from "@/storage/single/UserRepo";
import { InitialSyncResultRepo, type InitialUploadResult } from "@/storage/sync/InitialSyncResultRepo";
import { ResetSyncStateUseCase } from "@/storage/sync/ResetSyncStateUseCase";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { AccountData } from "./AccountData";
import { doStep, StepFailure, type TellStep } from "./StepFailure";

export type UploadStep = "preparing" | "database" | "deleteImage" | "image" | "user";

export interface UploadOptions {
  /** What led here, for the copies that the server keeps. */
  reason: string;
  skipServerBackup?: boolean;
  /** Pictures that only the account has stay there. */
  skipDeleteImages?: boolean;
  /** The pictures here are those that the account has. */
  skipUploadImages?: boolean;
}

/** Makes the data of this device those of the account. */
export class InitialUpload {
  constructor(
    private readonly results = locate(InitialSyncResultRepo),
    private readonly account = locate(AccountData),
    private readonly user = locate(UserRepo),
  ) {}

  /** From here on the next start goes on with it, whatever becomes of the app. */
  async prepare(options: UploadOptions): Promise<InitialUploadResult> {
    const user = await this.user.get();
    const result = (await this.results.upload.load()) ?? {
      ...this.results.newUpload(),
      old_db_version: user?.dbVersion ?? 0,
      new_db_version: Date.now(),
      skip_delete_images: options.skipDeleteImages ?? false,
      skip_upload_images: options.skipUploadImages ?? false,
    };
    await this.results.upload.save(result);
    return result;
  }

  async run(options: UploadOptions, tell: TellStep<UploadStep>): Promise<void> {
    const result = await this.prepare(options);
    const user = await this.user.get();
    const keep = (done: Partial<InitialUploadResult>) =>
      this.results.upload.save(Object.assign(result, done));
    if (!user?.uid) throw new StepFailure("needToLogin");
    await locate(SyncEventBus).stop();
    // All of it goes up with the database.
    await locate(ResetSyncStateUseCase).call({ clearResults: false });

    tell("preparing", 0);
    await doStep("preparing", async () => {
      await keepSafetyCopy(this.account, "siu", "local backup for initial upload", result, keep);
      tell("preparing", 0.5);
      await clearAccount(this.account, options, result, keep);
    });
    tell("preparing", 1);
    await replaceAccountData(this.account, result, keep, tell);
    await this.results.upload.clear();
  }
}

type Keep = (done: Partial<InitialUploadResult>) => Promise<void>;

/** On the device, and with the server. */
export async function keepSafetyCopy(
  account: AccountData,
  name: string,
  reason: string,
  result: InitialUploadResult,
  keep: Keep,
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

/** The account's changes belong to the data that go. */
export async function clearAccount(
  account: AccountData,
  { reason, skipServerBackup = false }: UploadOptions,
  result: InitialUploadResult,
  keep: Keep,
): Promise<void> {
  if (!result.is_server_backed_up && !skipServerBackup) await account.backupUserData(reason);
  await keep({ is_server_backed_up: true });
  if (!result.deleted_deltas) await account.deleteAccountDeltas();
  await keep({ deleted_deltas: true });
}

/** The old data go last: until then the account names them, and has them. */
export async function replaceAccountData(
  account: AccountData,
  result: InitialUploadResult,
  keep: Keep,
  tell: TellStep<Exclude<UploadStep, "preparing">>,
): Promise<void> {
  tell("database", 0);
  if (!result.new_db_uploaded)
    await doStep("uploadDb", () => account.uploadDatabaseFile(result.new_db_version));
  await keep({ new_db_uploaded: true });
  tell("database", 1);
  if (!result.skip_delete_images)
    await doStep("deleteImage", () => account.deleteOtherImages((share) => tell("deleteImage", share)));
  if (!result.skip_upload_images)
    await doStep("uploadImage", () => account.uploadImages((share) => tell("image", share)));
  tell("user", 0.2);
  if (!result.user_uploaded) await doStep("uploadUser", () => account.useDbVersion(result.new_db_version));
  await keep({ user_uploaded: true });
  // All is done; the server removes by itself what no account names any more.
  await account
    .deleteDatabaseFile(result.old_db_version)
    .catch((error) => logError("The old data stay on the server for a while", error));
  tell("user", 1);
}
