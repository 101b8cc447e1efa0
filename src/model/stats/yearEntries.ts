import type { BookEntry } from "../books/BookEntry";
import { isDoneIn } from "../books/readingPeriods";
import type { BookReadEntry, YearPurchaseEntry, YearRentalEntry } from "./bookEntries";

/** What happened to books in a year, or in one month of it. Months count from 1. */

type ReadOrder = "byReadStartAsc" | "byReadEndDesc";

/** The readings that were finished on a reading day of the period. */
export function doneReadsIn(
  books: readonly BookEntry[],
  year: number,
  { month, order = "byReadStartAsc" }: { month?: number; order?: ReadOrder } = {},
): BookReadEntry[] {
  const entries = books.flatMap((book) =>
    book.value.reads
      .filter((read) => isDoneIn(read, year, month))
      .map((read) => ({ book, read, time: read.end })),
  );
  return order === "byReadEndDesc"
    ? entries.sort((a, b) => b.time - a.time)
    : entries.sort((a, b) => a.read.start - b.read.start);
}

export function purchasesIn(books: readonly BookEntry[], year: number): YearPurchaseEntry[] {
  return books.flatMap((book) =>
    book.value.purchases
      .filter(({ purchasedAt }) => isInYear(purchasedAt, year))
      .map((purchase) => ({ book, purchase })),
  );
}

export function rentalsIn(books: readonly BookEntry[], year: number): YearRentalEntry[] {
  return books.flatMap((book) =>
    book.value.rentals.filter(({ rentalAt }) => isInYear(rentalAt, year)).map((rental) => ({ book, rental })),
  );
}

function isInYear(time: number, year: number): boolean {
  return time > 0 && new Date(time).getFullYear() === year;
}
