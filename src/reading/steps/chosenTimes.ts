import { dayNumber, sameTimeOn } from "@/model/calendarDays";
import { formatDayKey, parseDayKey } from "@/model/stats/readingDays";

/** The moment on a chosen date: now for today, and the same time of day for another. It counts for that date. */
export function startTimeOn(date: Date): number {
  const now = new Date();
  if (dayNumber(date) === dayNumber(now)) return now.getTime();
  return Math.max(sameTimeOn(date, now).getTime(), parseDayKey(formatDayKey(date))!.getTime());
}
