import type { CalendarDayOrder } from "../settings/settingsOptions";
import { currentDayStartHour, readingDayKey, readingDayStart } from "./readingDays";
import { isDayInStreak, type StreakResult } from "./streaks";
import { daysOfWeek, type ReadDays } from "./weeks";

export interface StreakCalendarDay {
  date: Date;
  isRead: boolean;
  /** Read, and within one of the streaks that the page tells of. */
  isInStreak: boolean;
}

/** Days of a week that follow each other, by their places from 0 to 6; both are included. */
export interface DayRun {
  start: number;
  end: number;
}

export interface StreakCalendarWeek {
  /** All seven, also those of the month before and after. */
  days: StreakCalendarDay[];
  readRuns: DayRun[];
  streakRuns: DayRun[];
}

/** The weeks of the month that holds a date. */
export function buildStreakCalendar(
  month: Date,
  order: CalendarDayOrder,
  readDays: ReadDays,
  streaks: readonly StreakResult[],
): StreakCalendarWeek[] {
  const dayOf = (date: Date): StreakCalendarDay => {
    const isRead = readDays.has(readingDayKey(date));
    return { date, isRead, isInStreak: isRead && streaks.some((streak) => isDayInStreak(streak, date)) };
  };
  const weeks: StreakCalendarWeek[] = [];
  const last = new Date(month.getFullYear(), month.getMonth() + 1, 0, currentDayStartHour());
  let start = new Date(month.getFullYear(), month.getMonth(), 1, currentDayStartHour());
  while (start <= last) {
    const days = daysOfWeek(start, order).map(dayOf);
    weeks.push({
      days,
      readRuns: dayRuns(days, (day) => day.isRead),
      streakRuns: dayRuns(days, (day) => day.isInStreak),
    });
    start = readingDayStart(days.at(-1)!.date, { shift: 1 });
  }
  return weeks;
}

export function dayRuns<T>(days: readonly T[], test: (day: T) => boolean): DayRun[] {
  const runs: DayRun[] = [];
  for (const [index, day] of days.entries()) {
    if (!test(day)) continue;
    const last = runs.at(-1);
    if (last?.end === index - 1) last.end = index;
    else runs.push({ start: index, end: index });
  }
  return runs;
}
