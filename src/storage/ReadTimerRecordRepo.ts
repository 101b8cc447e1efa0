import { ReadTimerRecord } from "@/model/books/ReadTimerRecord";
import { JsonPreference } from "./JsonPreference";
import type { PreferencesRepo } from "./PreferencesRepo";

/** The one reading timer, whether it runs or is paused. */
export class ReadTimerRecordRepo extends JsonPreference<ReadTimerRecord> {
  constructor(preferences: PreferencesRepo) {
    super(preferences, "read_timer_play_v2", ReadTimerRecord);
  }
}
