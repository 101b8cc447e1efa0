/** Calendar days of the reader's own time zone. A day is never taken as 24 hours: clocks change. */

const DAY_IN_MS = 86_400_000;

/** A number that rises by one with each calendar date, whatever the clocks do. */
export function dayNumber(date: Date): number {
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_IN_MS;
}

/** Local midnight at the start of the date's day. */
export function startOfDate(date: Date): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate());
}

/** Local midnight of the day that lies the given number of days after the date's. */
export function addDays(date: Date, days: number): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);
}

/** Whole days from one calendar date to another; `inclusive` counts both. */
export function daysBetween(from: Date, to: Date, { inclusive = false } = {}): number {
  return dayNumber(to) - dayNumber(from) + (inclusive ? 1 : 0);
}

/** The same time of day on another date. */
export function sameTimeOn(date: Date, time: Date | number): Date {
  const moved = new Date(time);
  moved.setFullYear(date.getFullYear(), date.getMonth(), date.getDate());
  return moved;
}
