/*
 * Holds the price text, the key and the card of a purchase, so that the purchase pages share them.
 */
import { openBook } from "@/books/items/openBook";
import type { YearPurchaseEntry } from "@/model/stats/bookEntries";
import { formatMoney } from "@/text/money";
import { BookCard } from "@/ui/rows/BookCard";
import styles from "./yearPages.module.css";

export function priceText({ purchase }: YearPurchaseEntry): string {
  return formatMoney(purchase.price, purchase.currencyCode);
}

/** One book can be bought more than once. */
export const purchaseKey = ({ book, purchase }: YearPurchaseEntry) =>
  `${book.key} ${purchase.purchasedAt} ${purchase.from} ${purchase.price}`;

/**
 * Being outside any component, it stays the same between renders, which the memoised row renderers
 * of MonthList and GroupedList rely on.
 */
export const renderPurchase = (entry: YearPurchaseEntry) => (
  <BookCard book={entry.book} showsSeries showsCreators onTap={openBook}>
    <p className={styles.figure}>{priceText(entry)}</p>
  </BookCard>
);
