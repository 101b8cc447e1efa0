import type { YearRentalEntry } from "./bookEntries";
import { type MonthlyItem, monthBars } from "./months";

export function rentalMonth({ rental }: YearRentalEntry): number {
  return rental.rentalDay().getMonth() + 1;
}

/** How many books were borrowed in each month. */
export function rentalBars(entries: readonly YearRentalEntry[]): MonthlyItem[] {
  const counts = Array.from({ length: 12 }, () => 0);
  for (const entry of entries) counts[rentalMonth(entry) - 1]!++;
  return monthBars(counts);
}
