import { ReadTimerRecord } from "@/model/ReadTimerRecord";
import { logError } from "@/platform/log";
import type { PreferencesRepo } from "./PreferencesRepo";

const KEY = "read_timer_play_v2";

/** The one reading timer, whether it runs or is paused. */
export class ReadTimerRecordRepo {
  constructor(private readonly preferences: PreferencesRepo) {}

  /** Null when there is no timer; one that can't be read counts as none. */
  async load(): Promise<ReadTimerRecord | null> {
    const text = await this.preferences.getString(KEY);
    if (!text) return null;
    try {
      return ReadTimerRecord.fromJson(JSON.parse(text));
    } catch (error) {
      logError("The reading timer can't be read", error);
      return null;
    }
  }

  async save(record: ReadTimerRecord): Promise<void> {
    await this.preferences.setString(KEY, JSON.stringify(ReadTimerRecord.toJson(record)));
  }

  async clear(): Promise<void> {
    await this.preferences.setString(KEY, "");
  }
}
