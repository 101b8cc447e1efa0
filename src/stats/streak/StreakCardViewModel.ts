/*
 * Supplies the streak count and the cells of the current week for a card. A load reads the days
 * once and derives both from them, so the number and the cells agree.
 */
import { isSameReadingDay, readingDayKey } from "@/model/stats/readingDays";
import { currentStreak, isWeeklyStreakSetting, streakRuleOf } from "@/model/stats/streaks";
import { daysOfWeek, type ReadDays } from "@/model/stats/weeks";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookDayRepo } from "@/storage/books/BookDayRepo";

export interface StreakDayCell {
  day: Date;
  isRead: boolean;
  isToday: boolean;
}

interface StreakCardState {
  isWeekly: boolean;
  /** How many days or weeks; null until they are counted. */
  count: number | null;
  /** Those of this week. */
  week: StreakDayCell[];
}

/** The streak that stands, and the days of this week. */
export class StreakCardViewModel extends SummaryViewModel<StreakCardState> {
  constructor(
    private readonly days = locate(BookDayRepo),
    private readonly settings = locate(SettingsBloc),
  ) {
    super({ isWeekly: false, count: null, week: [] });
    // Shows the week with no day read while the count is still null. It can't go into the super
    // call, because this and the parameter properties exist only after it.
    this.setState(this.thisWeek(new Set()));
  }

  override start(): void {
    this.follow(this.days.changes);
    // Besides the days themselves, the streak rule and the turn of the reading day are followed,
    // as each can alter the result.
    this.followSettings(() => streakRuleOf(this.settings.settings));
    this.followReadingDay();
    super.start();
  }

  protected async load(): Promise<StreakCardState> {
    const days = await this.days.readDays();
    return { ...this.thisWeek(days), count: currentStreak(days, this.settings.settings).count };
  }

  private thisWeek(days: ReadDays): Omit<StreakCardState, "count"> {
    const { settings } = this.settings;
    // Taken once, so that the chosen week and the mark for today rest on the same moment.
    const now = Date.now();
    const week = daysOfWeek(now, settings.calendarDayOrder).map((day) => ({
      day,
      isRead: days.has(readingDayKey(day)),
      isToday: isSameReadingDay(day, now),
    }));
    return { isWeekly: isWeeklyStreakSetting(settings), week };
  }
}
