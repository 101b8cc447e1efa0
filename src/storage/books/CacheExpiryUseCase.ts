import { locate } from "@/platform/locator";
import { PreferencesRepo } from "../PreferencesRepo";

const WEEK_MS = 7 * 24 * 60 * 60 * 1000;

/** Notes until when the covers from the web, which were just forgotten, are new enough. */
export class CacheExpiryUseCase {
  constructor(private readonly preferences = locate(PreferencesRepo)) {}

  async call(): Promise<void> {
    await this.preferences.setInt("cache_expired_ts", Date.now() + WEEK_MS);
  }
}
