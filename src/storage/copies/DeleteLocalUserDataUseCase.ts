import { AppTab } from "@/platform/AppTab";
import { FileStore, storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { DeltaDatabase, MainDatabase } from "../databases";
import { PreferencesRepo } from "../PreferencesRepo";
import { ResetSyncStateUseCase } from "../sync/ResetSyncStateUseCase";
import { whileCopiesRest } from "./whileCopiesRest";

/** These speak of books that are gone. */
const PREFERENCES = [
  "tutorial_need_to_show_wishlist",
  "tutorial_need_to_show_wishlist_button",
  "backup_request_ts",
  "device_info_updated_at",
  "timezone_offset",
  "timezone_name",
  "last_day_start_hour",
  "sync_health",
];

/**
 * Removes all that the reader has entered on this device, with his settings. The safety copies stay, and so does the app's
 * lock. The app has to start anew afterwards.
 */
export class DeleteLocalUserDataUseCase {
  constructor(
    private readonly preferences = locate(PreferencesRepo),
    private readonly files = locate(FileStore),
    private readonly databases = [locate(MainDatabase), locate(DeltaDatabase)],
  ) {}

  async call(): Promise<void> {
    await locate(ResetSyncStateUseCase).call();
    for (const key of PREFERENCES) await this.preferences.remove(key);
    await whileCopiesRest(async () => {
      for (const database of this.databases) {
        await database.close();
        await locate(AppTab).databases.remove(database.path);
      }
      await this.files.remove(storedPath("verolind_data"));
    });
  }
}
