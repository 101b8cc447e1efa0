import { bookCountText } from "@/text/bookCountText";
import { localizedDateFormat } from "@/text/dates";
import { isDoneIn } from "../books/readingPeriods";
import { greatestBy } from "../greatestBy";
import { barDay } from "./barDay";
import type { BookReadEntry } from "./bookEntries";

/** The bar of one month in the chart of a year. */
export interface MonthlyItem {
  /** The month, from 1. */
  ordinal: number;
  value: number;
  label: string;
  valueText: string;
}

export interface MonthGroup {
  month: MonthlyItem;
  entries: BookReadEntry[];
}

export function monthName(month: number): string {
  return localizedDateFormat("MMM")(new Date(2000, month - 1));
}

/** Twelve bars. Without values they are empty. */
export function monthBars(
  values: readonly number[] = [],
  textOf: (value: number) => string = bookCountText,
): MonthlyItem[] {
  return Array.from({ length: 12 }, (_, index) => {
    const value = values[index] ?? 0;
    return { ordinal: index + 1, value, label: monthName(index + 1), valueText: textOf(value) };
  });
}

/** How many of the readings were finished in each month. */
export function buildMonthlyBookCountBars(entries: readonly BookReadEntry[]): MonthlyItem[] {
  const counts = Array.from({ length: 12 }, () => 0);
  for (const { read } of entries) if (read.end > 0) counts[barDay(read.end).getMonth()]!++;
  return monthBars(counts);
}

/**
 * The readings of each month that has a bar. One that ended after midnight can belong to the month before: its bar is
 * that of the date, but each month counts what it lists.
 */
export function monthGroups(
  bars: readonly MonthlyItem[],
  entries: readonly BookReadEntry[],
  year: number,
): MonthGroup[] {
  const shown = bars.filter(({ value }) => value > 0);
  const groupOf = ({ read }: BookReadEntry) =>
    shown.find(({ ordinal }) => isDoneIn(read, year, ordinal))?.ordinal ?? barDay(read.end).getMonth() + 1;
  const grouped = entries.map((entry) => ({ entry, month: groupOf(entry) }));
  return shown
    .map((month) => ({
      month,
      entries: grouped.filter((one) => one.month === month.ordinal).map(({ entry }) => entry),
    }))
    .filter(({ entries }) => entries.length > 0)
    .map(({ month, entries }) => ({
      month: { ...month, value: entries.length, valueText: bookCountText(entries.length) },
      entries,
    }));
}

/** The highest bar; of equal ones the later. Null while all are empty. */
export function mostReadMonth(bars: readonly MonthlyItem[]): MonthlyItem | null {
  const most = greatestBy(bars, ({ value }) => value);
  return most && most.value > 0 ? most : null;
}

export function monthsElapsedInYear(year: number, now = new Date()): number {
  return year === now.getFullYear() ? now.getMonth() + 1 : 12;
}

export function yearlyMonthlyAverage(count: number, year: number, now = new Date()): number {
  return count / monthsElapsedInYear(year, now);
}
