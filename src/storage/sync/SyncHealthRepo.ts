/*
 * Keeps the health of the sync as one JSON preference and sends it to whoever listens to
 * `changes`.
 */
import { type SyncHealth, syncHealthFormat } from "@/model/sync/SyncHealth";
import { EventStream } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { JsonPreference } from "../JsonPreference";
import { PreferencesRepo } from "../PreferencesRepo";

export class SyncHealthRepo {
  readonly changes = new EventStream<SyncHealth>();
  private readonly stored: JsonPreference<SyncHealth>;

  constructor(preferences = locate(PreferencesRepo)) {
    this.stored = new JsonPreference(preferences, "sync_health", syncHealthFormat);
  }

  async load(): Promise<SyncHealth> {
    // With nothing stored, the answer is what the format reads from an empty object, so callers
    // need no null check.
    return (await this.stored.load()) ?? syncHealthFormat.fromJson({});
  }

  async save(health: SyncHealth): Promise<void> {
    // If storing fails, nobody is told.
    await this.stored.save(health);
    this.changes.send(health);
  }
}
