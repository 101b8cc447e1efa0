import type { BookEntry } from "../books/BookEntry";
import { greatestBy } from "../greatestBy";
import type { YearPurchaseEntry, YearRentalEntry } from "./bookEntries";
import { sumOf } from "./readingTallies";

/** From whom most was borrowed; empty when nothing was. */
export function mostFrequentLender(entries: readonly YearRentalEntry[]): string {
  const counts = new Map<string, number>();
  for (const { rental } of entries) counts.set(rental.from, (counts.get(rental.from) ?? 0) + 1);
  return greatestBy([...counts], ([, count]) => count)?.[0] ?? "";
}

/** The book on which most was spent, whatever the currencies, with its purchases. */
export function topSpentBook(
  entries: readonly YearPurchaseEntry[],
): { book: BookEntry; purchases: YearPurchaseEntry["purchase"][] } | null {
  const books = new Map<string, { book: BookEntry; purchases: YearPurchaseEntry["purchase"][] }>();
  for (const { book, purchase } of entries) {
    const known = books.get(book.key);
    if (known) known.purchases.push(purchase);
    else books.set(book.key, { book, purchases: [purchase] });
  }
  return greatestBy([...books.values()], ({ purchases }) => sumOf(purchases, ({ price }) => price));
}
