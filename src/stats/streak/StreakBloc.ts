import type { BookModel } from "@/model/books/BookModel";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { formatDayKey, readingDayKey } from "@/model/stats/readingDays";
import { currentStreak, isWeeklyStreakSetting, type StreakResult } from "@/model/stats/streaks";
import { daysOfWeek, type ReadDays } from "@/model/stats/weeks";
import type { Unsubscribe } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { logDebug, logError } from "@/platform/log";
import { AppEventBus, StreakEventBus } from "@/state/eventBuses";
import { type BookChange, followBooks } from "@/state/followBooks";
import { followSettings } from "@/state/followSettings";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import { BookRepo } from "@/storage/books/BookRepo";
import { CalcStreakCachesUseCase } from "@/storage/books/CalcStreakCachesUseCase";

declare module "@/state/eventBuses" {
  interface AppEvents {
    streakChanged: StreakChange;
  }
}

export interface StreakChange {
  streak: StreakResult;
  /** The days of this week on which something was read; empty for a daily streak. */
  weekDays: Date[];
  /** Whether something was read for it; else a book was only begun. */
  hasRead: boolean;
}

/** Congratulates the reader when his streak has grown, and keeps the days in step with the hour at which they begin. */
export class StreakBloc {
  /** As the reader knows them; null until they are counted, and while nobody is to be congratulated. */
  private known: ReadDays | null = null;
  private isChecking = false;
  private readonly stops: (Unsubscribe | (() => Promise<void>))[];

  constructor(
    private readonly days = locate(BookDayRepo),
    private readonly settings = locate(SettingsBloc),
    private readonly events = locate(AppEventBus),
  ) {
    const bookEvents = locate(BookEventStreamSwitch);
    this.stops = [
      followBooks(locate(BookRepo), (changes) => this.onBooks(changes), bookEvents),
      // What was changed meanwhile is nothing that the reader has just read.
      bookEvents.listen((command) => command === "listenBookEventStream" && this.takeOver()),
      days.madeAnew.listen(() => this.takeOver()),
      locate(StreakEventBus).listen((command) => {
        this.isChecking = command === "checkCurrentStreak";
        this.takeOver();
      }),
      followSettings(
        () => settings.settings.dayStartHour,
        () => this.makeDaysAnew(),
      ),
    ];
  }

  async dispose(): Promise<void> {
    for (const stop of this.stops) await stop();
  }

  async stillHolds({ streak, weekDays }: StreakChange): Promise<boolean> {
    const days = await this.days.readDays();
    const { count } = currentStreak(days, this.settings.settings);
    return count >= streak.count && weekDays.every((day) => days.has(readingDayKey(day)));
  }

  private async onBooks(changes: readonly BookChange[]): Promise<void> {
    if (!this.isChecking) return;
    const before = this.known;
    const after = await this.days.readDays();
    this.known = after;
    const isAboutReading = changes.some(({ type }) => type === "add" || type === "update");
    if (!before || !isAboutReading || !this.settings.settings.streakShow) return;
    const change = streakChange(before, after, this.settings.settings);
    if (!change) return;
    const hasRead = changes.some(({ record }) => record && hasLogOfToday(record.value));
    // A book that was begun by mistake was taken back.
    if (!hasRead && after.size < before.size) return;
    this.events.send({ type: "streakChanged", ...change, hasRead });
  }

  /** Without a word to the reader. */
  private takeOver(): void {
    this.known = null;
    if (!this.isChecking) return;
    const read = async () => {
      const days = await this.days.readDays();
      this.known ??= days;
    };
    read().catch((error) => logError("The read days can't be counted", error));
  }

  private makeDaysAnew(): void {
    locate(CalcStreakCachesUseCase)
      .call()
      .catch((error) => logError("The days can't be made anew", error));
  }
}

/** What there is to celebrate. Both streaks are counted for the present, so that a first day after a break counts. */
export function streakChange(
  before: ReadDays,
  after: ReadDays,
  settings: SettingsModel,
  now = Date.now(),
): Omit<StreakChange, "hasRead"> | null {
  const old = currentStreak(before, settings, now);
  const streak = currentStreak(after, settings, now);
  logDebug(
    () => `_checkCurrentStreakIfNeeded: \nold streak: ${streakText(old)}\nnew streak: ${streakText(streak)}`,
  );
  const hasGrown = streak.count > old.count;
  if (!isWeeklyStreakSetting(settings)) return hasGrown ? { streak, weekDays: [] } : null;
  const week = daysOfWeek(now, settings.calendarDayOrder);
  const readIn = (days: ReadDays) => week.filter((day) => days.has(readingDayKey(day)));
  const weekDays = readIn(after);
  return hasGrown || weekDays.length !== readIn(before).length ? { streak, weekDays } : null;
}

function hasLogOfToday({ reads }: BookModel): boolean {
  const today = readingDayKey(Date.now());
  return reads.some(({ pageLogList, readTimerList }) =>
    [...pageLogList, ...readTimerList].some(({ createdAt }) => readingDayKey(createdAt) === today),
  );
}

function streakText({ count, first, last }: StreakResult): string {
  const text = (day: number) => (day < 1 ? null : formatDayKey(new Date(day)));
  return `${count}, (${text(first)} -> ${text(last)})`;
}
