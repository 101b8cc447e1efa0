import { dayNumber } from "@/model/calendarDays";
import { formatDayKey, parseDayKey } from "@/model/readingDays";

/** The moment on a chosen date: now for today, and the same time of day for another. It counts for that date. */
export function startTimeOn(date: Date): number {
  const time = new Date();
  if (dayNumber(date) === dayNumber(time)) return time.getTime();
  time.setFullYear(date.getFullYear(), date.getMonth(), date.getDate());
  return Math.max(time.getTime(), parseDayKey(formatDayKey(date))!.getTime());
}
