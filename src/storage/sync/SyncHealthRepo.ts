import { type SyncHealth, syncHealthFormat } from "@/model/sync/SyncHealth";
import { locate } from "@/platform/locator";
import { JsonPreference } from "../JsonPreference";
import { PreferencesRepo } from "../PreferencesRepo";

export class SyncHealthRepo {
  private readonly stored: JsonPreference<SyncHealth>;

  constructor(preferences = locate(PreferencesRepo)) {
    this.stored = new JsonPreference(preferences, "sync_health", syncHealthFormat);
  }

  async load(): Promise<SyncHealth> {
    return (await this.stored.load()) ?? syncHealthFormat.fromJson({});
  }

  save(health: SyncHealth): Promise<void> {
    return this.stored.save(health);
  }
}
