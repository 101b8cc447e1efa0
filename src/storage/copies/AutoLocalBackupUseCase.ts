import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { uniqueFileName } from "@/platform/uniqueFileName";
import { PreferencesRepo } from "../PreferencesRepo";
import { deleteDanglingImages } from "./deleteDanglingImages";
import { ImagePool } from "./ImagePool";
import { localBackupFolder } from "./localBackupFolders";
import { MakeLocalBackupUseCase } from "./MakeLocalBackupUseCase";
import { tidyLocalBackups } from "./tidyLocalBackups";

const NEXT_TIME = "next_auto_local_backup_time";
const DAY_MS = 24 * 60 * 60 * 1000;
const BESIDE_THE_READER = { imagesAtOnce: 4 };

/** Keeps a copy of all data once a day, and tidies up among the older ones. The reader notices nothing of it. */
export class AutoLocalBackupUseCase {
  constructor(
    private readonly pool = locate(ImagePool),
    private readonly makeLocalBackup = locate(MakeLocalBackupUseCase),
    private readonly preferences = locate(PreferencesRepo),
  ) {}

  async call(): Promise<void> {
    const isDue = ((await this.preferences.getInt(NEXT_TIME)) ?? 0) < Date.now();
    if (!isDue) return;
    try {
      await this.pool.catchUp(BESIDE_THE_READER);
      await deleteDanglingImages({ force: true });
      await this.makeLocalBackup.call(localBackupFolder, uniqueFileName("auto", "db"), BESIDE_THE_READER);
      await tidyLocalBackups();
      await this.preferences.setInt(NEXT_TIME, Date.now() + DAY_MS);
    } catch (error) {
      logError("The daily copy could not be made", error);
    }
  }
}
