import type { SettingsModel } from "../settings/SettingsModel";
import { parseDayKey, readingDayKey, readingDayStart } from "./readingDays";
import { groupReadDaysByWeek, type ReadDays, type ReadWeeks, weekStartOf } from "./weeks";

/** Days, or weeks, that were read one after the other, with the starts of the first and the last day. */
export interface StreakResult {
  count: number;
  first: number;
  last: number;
}

/** How the reader wants his streaks to be counted. */
export type StreakRule = Pick<SettingsModel, "streakType" | "calendarDayOrder" | "weeklyStreakMinDays">;

export function streakRuleOf({ streakType, calendarDayOrder, weeklyStreakMinDays }: StreakRule): StreakRule {
  return { streakType, calendarDayOrder, weeklyStreakMinDays };
}

export const NO_STREAK: StreakResult = { count: 0, first: 0, last: 0 };

export function isWeeklyStreakSetting({ streakType }: Pick<StreakRule, "streakType">): boolean {
  return streakType === "weekly";
}

/** Counts back from a period of so many days, as long as each one counts. */
function streakEndingAt(end: Date, length: number, counts: (start: Date) => boolean): StreakResult {
  let count = 0;
  let first = end;
  for (let start = end; counts(start); start = readingDayStart(start, { shift: -length })) {
    count++;
    first = start;
  }
  if (count === 0) return NO_STREAK;
  return {
    count,
    first: first.getTime(),
    last: readingDayStart(end, { shift: length - 1 }).getTime(),
  };
}

export function dailyStreakEndingAt(days: ReadDays, end: Date): StreakResult {
  return streakEndingAt(end, 1, (day) => days.has(readingDayKey(day)));
}

export function weeklyStreakEndingAt(weeks: ReadWeeks, lastWeek: Date, minDays: number): StreakResult {
  return streakEndingAt(lastWeek, 7, (week) => {
    const days = weeks.get(readingDayKey(week)) ?? [];
    return days.length > 0 && days.length >= minDays;
  });
}

/** The days, or weeks, that a streak is made of by the reader's rule. */
function periodsOf(days: ReadDays, rule: StreakRule) {
  if (!isWeeklyStreakSetting(rule)) {
    const endingAt = (day: Date) => dailyStreakEndingAt(days, day);
    return { length: 1, startOf: readingDayStart, starts: days.values(), endingAt };
  }
  const weeks = groupReadDaysByWeek(days, rule.calendarDayOrder);
  return {
    length: 7,
    startOf: (time: Date | number) => weekStartOf(time, rule.calendarDayOrder),
    starts: weeks.keys(),
    endingAt: (week: Date) => weeklyStreakEndingAt(weeks, week, rule.weeklyStreakMinDays),
  };
}

/** The streak that stands: what was not read today, or not often enough this week, has not broken it yet. */
export function currentStreak(
  days: ReadDays,
  rule: StreakRule,
  now: Date | number = Date.now(),
): StreakResult {
  const { length, startOf, endingAt } = periodsOf(days, rule);
  const present = startOf(now);
  const running = endingAt(present);
  return running.count > 0 ? running : endingAt(readingDayStart(present, { shift: -length }));
}

/** The longest streak; of equal ones the latest. */
export function longestStreak(days: ReadDays, rule: StreakRule): StreakResult {
  const { starts, endingAt } = periodsOf(days, rule);
  let longest = NO_STREAK;
  let counted = Number.POSITIVE_INFINITY;
  for (const key of [...starts].sort().reverse()) {
    const start = parseDayKey(key);
    if (!start || start.getTime() >= counted) continue;
    const streak = endingAt(start);
    if (streak.count > 0) counted = streak.first;
    if (streak.count > longest.count) longest = streak;
  }
  return longest;
}

/** Whether a day lies within a streak; both of its ends do. */
export function isDayInStreak({ count, first, last }: StreakResult, day: Date | number): boolean {
  const start = readingDayStart(day);
  return count > 0 && readingDayStart(first) <= start && start <= readingDayStart(last);
}
