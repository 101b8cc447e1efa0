/*
 * Decides whether an advertisement may come, from the age and size of the shelf and from counters
 * kept in the preferences. The caller asks meetAll and then reports what happened: an opened
 * advertisement, a timeout or a finished action. Until a count is stored, which the first meetAll
 * past the timeout check does, actions lower nothing.
 */
import { RemoteConfigService } from "@/cloud/RemoteConfigService";
import { locate } from "@/platform/locator";
import { logDebug } from "@/platform/log";
import { BookRepo } from "@/storage/books/BookRepo";
import { PreferencesRepo } from "@/storage/PreferencesRepo";

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
const FEWEST_BOOKS = 3;
const FEWEST_DAYS = 3;

/**
 * Under a changed key the stored value would not be found, and the count would begin again.
 */
const REMAINING = "ad_content_remain_count";
const CHANGED_AT = "ad_content_last_remain_count_update_ts";
const TIMED_OUT_AT = "ad_content_last_timeout_ts";
const TIMEOUTS = "ad_content_consecutive_timeout_count";

/** Sees to it that a reader rarely sees an advertisement, and a new one none. */
export class AdConditions {
  constructor(
    private readonly preferences = locate(PreferencesRepo),
    private readonly books = locate(BookRepo),
  ) {}

  async meetAll(now = Date.now()): Promise<boolean> {
    // Comes first, so that during the wait after a timeout no books are looked up and no count is
    // started.
    if (!(await this.isTimeoutBackoffOver(now))) return false;
    const count = await this.books.count();
    // The oldest book tells how long the shelf has been in use. An empty shelf gives undefined,
    // which fails the condition below.
    const [first] = await this.books.find({ sort: { field: "created_at", ascending: true }, limit: 1 });
    const remaining = await this.remaining(now);
    const conditions: [isMet: boolean, description: string][] = [
      [count >= FEWEST_BOOKS, `bookCount = ${count}, minBookCount = ${FEWEST_BOOKS}`],
      [
        first !== undefined && now - first.value.createdAt >= FEWEST_DAYS * DAY,
        `firstBook = ${first?.key ?? null}, minDays = ${FEWEST_DAYS}`,
      ],
      [remaining < 1, `remainCount = ${remaining}, initialRemainCount = ${this.initialCount}`],
    ];
    for (const [isMet, description] of conditions)
      if (!isMet) logDebug(`${description}\nmeetConditions = false`);
    return conditions.every(([isMet]) => isMet);
  }

  /**
   * Also ends the row of timeouts, so that the next one begins with the shortest wait again.
   */
  async afterAdOpened(now = Date.now()): Promise<void> {
    await this.save(this.initialCount, now);
    await this.preferences.setInt(TIMED_OUT_AT, 0);
    await this.preferences.setInt(TIMEOUTS, 0);
  }

  /** Actions close to each other count once. */
  async afterFollowUp(now = Date.now()): Promise<void> {
    const changedAt = (await this.preferences.getInt(CHANGED_AT)) ?? now;
    const seconds = Math.trunc((now - changedAt) / 1000);
    // The time moves only when an action counts. With an interval of 90 and a counted action at 0
    // seconds, one at 60 is dropped and one at 120 counts; exactly 90 is not enough.
    if (seconds > RemoteConfigService.getInt("ad_interval_sec", 90))
      await this.save((await this.remaining(now)) - 1, now);
  }

  async recordTimeout(now = Date.now()): Promise<void> {
    const count = (await this.preferences.getInt(TIMEOUTS)) ?? 0;
    await this.preferences.setInt(TIMED_OUT_AT, now);
    await this.preferences.setInt(TIMEOUTS, count + 1);
  }

  private async isTimeoutBackoffOver(now: number): Promise<boolean> {
    const time = (await this.preferences.getInt(TIMED_OUT_AT)) ?? 0;
    const count = (await this.preferences.getInt(TIMEOUTS)) ?? 0;
    // Zero stands for no timeout. The wait grows by two hours with each one in a row: after 3
    // timeouts 6 whole hours still fail and 7 pass. From 36 timeouts on the limit stays at 72.
    return time <= 0 || count <= 0 || Math.trunc((now - time) / HOUR) > Math.min(2 * count, 72);
  }

  private get initialCount(): number {
    return RemoteConfigService.getInt("ad_remain_count", 4);
  }

  private async remaining(now: number): Promise<number> {
    const stored = await this.preferences.getInt(REMAINING);
    // Zero and negative counts are returned as they are. They stay below 1, so an advertisement
    // that failed to show remains due.
    if (stored !== null) return stored;
    await this.save(this.initialCount, now);
    return this.initialCount;
  }

  private async save(count: number, now: number): Promise<void> {
    // Both are written together, because afterFollowUp measures its interval from the last change
    // of the count.
    await this.preferences.setInt(REMAINING, count);
    await this.preferences.setInt(CHANGED_AT, now);
  }
}
