import { zeroPad } from "@/text/numbers";
import type { DateRange } from "./dateRanges";

/**
 * Everything that is counted by day is counted by reading day. It begins at the reader's day start hour and lasts
 * until that hour of the next date, so that reading after midnight can still belong to the evening before.
 */
let dayStartHour = 0;

export function currentDayStartHour(): number {
  return dayStartHour;
}

/** Changes every answer below at once; whoever stores reading days has to make them anew. */
export function setDayStartHour(hour: number): void {
  dayStartHour = hour;
}

/** When the reading day that holds a time begins, or the one that lies `shift` days after it. */
export function readingDayStart(time: Date | number, { shift = 0 } = {}): Date {
  const date = new Date(time);
  const day = date.getDate() - (date.getHours() < dayStartHour ? 1 : 0);
  return new Date(date.getFullYear(), date.getMonth(), day + shift, dayStartHour);
}

/** The last millisecond of the reading day that holds a time. */
export function readingDayEnd(time: Date | number): Date {
  return new Date(readingDayStart(time, { shift: 1 }).getTime() - 1);
}

/** The whole reading day that holds a time. */
export function readingDayRange(time: Date | number): DateRange {
  return { start: readingDayStart(time), end: readingDayEnd(time) };
}

export function isSameReadingDay(a: Date | number | null, b: Date | number | null): boolean {
  return a !== null && b !== null && readingDayStart(a).getTime() === readingDayStart(b).getTime();
}

/** The starts of all reading days from that of one time to that of another, both included. */
export function readingDaysBetween(from: Date | number, to: Date | number): Date[] {
  const days: Date[] = [];
  const last = readingDayStart(to);
  for (let day = readingDayStart(from); day <= last; day = readingDayStart(day, { shift: 1 })) days.push(day);
  return days;
}

/** A date as text, "2024-01-05". Keep days in maps by this: two date objects are never the same key. */
export function formatDayKey(date: Date): string {
  return [date.getFullYear(), zeroPad(date.getMonth() + 1, 2), zeroPad(date.getDate(), 2)].join("-");
}

/** The key of the reading day that holds a time. */
export function readingDayKey(time: Date | number): string {
  return formatDayKey(readingDayStart(time));
}

/** The start of the reading day of a key; null for a text that is none. */
export function parseDayKey(key: string): Date | null {
  const parts = key.split("-");
  if (parts.length !== 3 || !parts.every((part) => /^\d+$/.test(part))) return null;
  const [year, month, day] = parts.map(Number);
  return new Date(year!, month! - 1, day!, dayStartHour);
}
