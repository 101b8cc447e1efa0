/*
 * Checks how putEntry and removeEntry find an entry in a list other than the one it was taken
 * from. The prices show which entry was hit.
 */
import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { putEntry, removeEntry } from "./logEntries";

const bought = (createdAt: number, price: number) => new PurchaseModel({ createdAt, price, purchasedAt: 1 });
const pricesOf = (entries: readonly PurchaseModel[]) => entries.map(({ price }) => price);

test("an entry is changed where it stands, also when the list was read anew and has changed since", () => {
  const shown = [bought(1, 10), bought(2, 20)];
  // The entry created at 2 now costs 25 instead of 20, so only its `createdAt` finds it. The one
  // created at 1 is unchanged and has merely moved.
  const stored = [bought(2, 25), bought(1, 10), bought(3, 30)];
  expect(pricesOf(putEntry(stored, shown[1]!, bought(2, 21)))).toEqual([21, 10, 30]);
  expect(pricesOf(putEntry(stored, null, bought(4, 40)))).toEqual([25, 10, 30, 40]);
  expect(pricesOf(removeEntry(stored, shown[0]!))).toEqual([25, 30]);
  // What was typed outlives an entry that was deleted elsewhere.
  expect(pricesOf(putEntry([], shown[0]!, bought(1, 11)))).toEqual([11]);

  // Both were created at 5, so `createdAt` alone would hit the first. The comparison by value
  // comes before it and picks the second.
  const twins = [bought(5, 1), bought(5, 2)];
  expect(pricesOf(removeEntry(twins, bought(5, 2)))).toEqual([1]);

  const book = new BookModel("Emma", { purchases: shown });
  book.purchases = [...putEntry(book.purchases, shown[0]!, bought(1, 99))];
  book.updateLastPurchase();
  expect(book.lastPurchasePrice).toBe(20);
});
