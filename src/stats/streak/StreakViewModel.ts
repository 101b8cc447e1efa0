import { readingDayKey } from "@/model/stats/readingDays";
import { buildStreakCalendar, type StreakCalendarWeek } from "@/model/stats/streakCalendar";
import {
  currentStreak,
  isWeeklyStreakSetting,
  longestStreak,
  type StreakResult,
  streakRuleOf,
} from "@/model/stats/streaks";
import { daysOfWeek } from "@/model/stats/weeks";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookDayRepo } from "@/storage/books/BookDayRepo";

interface StreakPageState {
  /** The first day of the month that the calendar shows. */
  month: Date;
  /** Null until the days are counted. */
  streaks: Streaks | null;
}

export interface Streaks {
  isWeekly: boolean;
  /** How many days a week needs to count. */
  weeklyMinDays: number;
  /** Of this week. */
  readDaysThisWeek: number;
  current: StreakResult;
  longest: StreakResult;
  weeks: StreakCalendarWeek[];
}

export class StreakViewModel extends SummaryViewModel<StreakPageState> {
  private month = firstOfMonth(new Date());

  constructor(
    private readonly days = locate(BookDayRepo),
    private readonly settings = locate(SettingsBloc),
  ) {
    super({ month: firstOfMonth(new Date()), streaks: null });
  }

  override start(): void {
    this.follow(this.days.changes);
    this.followSettings(() => streakRuleOf(this.settings.settings));
    this.followReadingDay();
    super.start();
  }

  async showMonth(date: Date): Promise<void> {
    const month = firstOfMonth(date);
    if (month.getTime() === this.month.getTime()) return;
    this.month = month;
    await this.reload();
  }

  protected async load(): Promise<StreakPageState> {
    const { month } = this;
    const { settings } = this.settings;
    const days = await this.days.readDays();
    const current = currentStreak(days, settings);
    const longest = longestStreak(days, settings);
    const thisWeek = daysOfWeek(Date.now(), settings.calendarDayOrder);
    return {
      month,
      streaks: {
        isWeekly: isWeeklyStreakSetting(settings),
        weeklyMinDays: settings.weeklyStreakMinDays,
        readDaysThisWeek: thisWeek.filter((day) => days.has(readingDayKey(day))).length,
        current,
        longest,
        weeks: buildStreakCalendar(month, settings.calendarDayOrder, days, [current, longest]),
      },
    };
  }
}

function firstOfMonth(date: Date): Date {
  return new Date(date.getFullYear(), date.getMonth());
}
