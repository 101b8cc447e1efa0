import { readingDayStart } from "./readingDays";

/**
 * The date under which charts count a finished reading: that of its end. Only when the reading day still lies in the
 * year before, it is the reading day, so that each reading belongs to one year.
 */
export function barDay(end: number): Date {
  const date = new Date(end);
  const day = readingDayStart(end);
  return date.getFullYear() === day.getFullYear() ? date : day;
}
