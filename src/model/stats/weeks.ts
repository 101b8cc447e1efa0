import type { CalendarDayOrder } from "../settings/settingsOptions";
import { parseDayKey, readingDayKey, readingDayStart } from "./readingDays";

/** The keys of the reading days on which something was read. */
export type ReadDays = ReadonlySet<string>;

/** The read days of each week, the earliest first, by the key of the day on which the week begins. */
export type ReadWeeks = ReadonlyMap<string, readonly Date[]>;

/** The reading day on which the week of a time begins. */
export function weekStartOf(time: Date | number, order: CalendarDayOrder): Date {
  const day = readingDayStart(time);
  const passed = (day.getDay() + (order === "mondayFirst" ? 6 : 0)) % 7;
  return readingDayStart(day, { shift: -passed });
}

/** The seven reading days of the week that holds a time. */
export function daysOfWeek(time: Date | number, order: CalendarDayOrder): Date[] {
  const start = weekStartOf(time, order);
  return Array.from({ length: 7 }, (_, shift) => readingDayStart(start, { shift }));
}

export function groupReadDaysByWeek(days: ReadDays, order: CalendarDayOrder): ReadWeeks {
  const weeks = new Map<string, Date[]>();
  for (const key of [...days].sort()) {
    const day = parseDayKey(key);
    if (!day) continue;
    const week = readingDayKey(weekStartOf(day, order));
    weeks.set(week, [...(weeks.get(week) ?? []), day]);
  }
  return weeks;
}
