import { locate } from "@/platform/locator";
import { PreferencesRepo } from "../PreferencesRepo";

const DOWNLOADED = "sync_last_downloaded_uploaded_at";
const REPEATED = "sync_repeat_up_to";

/** How far this device has followed the account's changes. */
export class SyncMarks {
  constructor(private readonly preferences = locate(PreferencesRepo)) {}

  /** When the cloud took the last change that was downloaded. */
  async lastDownloaded(): Promise<number> {
    return (await this.preferences.getInt(DOWNLOADED)) ?? 0;
  }

  async saveLastDownloaded(uploadedAt: number): Promise<void> {
    await this.preferences.setInt(DOWNLOADED, uploadedAt);
  }

  /**
   * Changes that were made here up to this time may lie under one of another device that the cloud took earlier: they
   * are applied once more when they come back.
   */
  async repeatUpTo(): Promise<number> {
    return (await this.preferences.getInt(REPEATED)) ?? 0;
  }

  async saveRepeatUpTo(createdAt: number): Promise<void> {
    await this.preferences.setInt(REPEATED, createdAt);
  }

  async clear(): Promise<void> {
    for (const key of [DOWNLOADED, REPEATED]) await this.preferences.remove(key);
  }
}
