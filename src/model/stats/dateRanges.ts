/** From one moment to another, both included. */
export interface DateRange {
  start: Date;
  end: Date;
}

function overlaps(a: DateRange, b: DateRange): boolean {
  // Both ends are included, so ranges that share a single moment overlap.
  return a.start <= b.end && b.start <= a.end;
}

function holds(range: DateRange, moment: Date): boolean {
  return range.start <= moment && moment <= range.end;
}

/**
 * Shares its name with the interface, so one import brings both the type and its functions.
 */
export const DateRange = { overlaps, holds };

function lastMillisecondBefore(date: Date): Date {
  // A Date counts whole milliseconds, so no moment falls between this end and the start of the
  // next range.
  return new Date(date.getTime() - 1);
}

export function startOfYear(year: number): Date {
  return new Date(year, 0, 1);
}

export function endOfYear(year: number): Date {
  return lastMillisecondBefore(startOfYear(year + 1));
}

/** Months count from 1. */
export function startOfMonth(year: number, month: number): Date {
  return new Date(year, month - 1, 1);
}

export function endOfMonth(year: number, month: number): Date {
  // For December, month 13 rolls over into January of the next year, one millisecond after the end
  // wanted.
  return lastMillisecondBefore(startOfMonth(year, month + 1));
}

/** A calendar year, or one month of it. */
export function yearOrMonthRange(year: number, month?: number): DateRange {
  return month === undefined
    ? { start: startOfYear(year), end: endOfYear(year) }
    : { start: startOfMonth(year, month), end: endOfMonth(year, month) };
}
