import { locate } from "@/platform/locator";
import { PreferencesRepo } from "../PreferencesRepo";
import { ReopenAllReposUseCase } from "../ReopenAllReposUseCase";
import { SettingsRepo } from "../single/SettingsRepo";
import { localBackupFolder } from "./localBackupFolders";
import { MergeDatabaseUseCase } from "./MergeDatabaseUseCase";
import { putOlderDatabaseAside } from "./olderDatabase";
import { RestoreLocalDatabaseFileUseCase } from "./RestoreLocalDatabaseFileUseCase";
import { pruneBackupFolder } from "./tidyLocalBackups";
import { ZipDataFolderToLocalBackupUseCase } from "./ZipDataFolderUseCase";

const FAILED = "older_db_move_failed";

/** Takes over the database of an older version. */
export class MigrateLegacyDbUseCase {
  constructor(private readonly preferences = locate(PreferencesRepo)) {}

  async call(database: File, tellShare: (share: number) => void = () => {}): Promise<void> {
    try {
      tellShare(0);
      await locate(ZipDataFolderToLocalBackupUseCase).call(`dbM_${Date.now()}.zip`);
      await pruneBackupFolder(30, localBackupFolder);
      tellShare(0.3);
      await this.takeOver(database);
      await putOlderDatabaseAside();
      tellShare(0.7);
    } catch (error) {
      await this.preferences.setBool(FAILED, true);
      throw error;
    }
    await this.preferences.remove(FAILED);
    await locate(ReopenAllReposUseCase).call();
    await locate(SettingsRepo).announce();
    tellShare(1);
  }

  private async takeOver(database: File): Promise<void> {
    if (!(await this.preferences.getBool(FAILED))) {
      return locate(RestoreLocalDatabaseFileUseCase).call(database);
    }
    // The reader has gone on without it: what he entered since must stay.
    const keepAll = { overwriteRecords: false, overwriteSettings: false };
    await locate(MergeDatabaseUseCase).call(database, keepAll);
  }
}
