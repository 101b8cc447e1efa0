import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";

import type { AddTarget } from "./AddTarget";
import { addShelfBook } from "./addShelfBook";

/** Lets the reader look for a book that is on the shelf already, but not in the target, and adds it there. */
export async function pickFromShelf(target: AddTarget): Promise<void> {
  const { settings } = locate(SettingsBloc);
  const layout = target.collection
    ? "collectionBooksLayout"
    : target.series
      ? "booksOnSeriesLayout"
      : target.isPurchase
        ? "purchasedBooksLayout"
        : "wishlistBooksLayout";
  const add = target.isPurchase ? addPurchase : addShelfBook;
  await pushPage("book_search", {
    list: {
      sortKey: "updatedDESC",
      outsideCollection: target.collection?.key,
      outsideSeries: target.series?.key,
      wishlistMode: target.isWish ? "excludeWishlist" : "all",
    },
    layout: settings[layout],
    onPick: (book, searchPage) =>
      tellIfFailing(async () => {
        if (await add(book, target)) searchPage.close();
      }),
  });
}

/** Answers whether the reader has noted that he bought the book. */
async function addPurchase(book: BookEntry): Promise<boolean> {
  await pushPage("book_purchase_log", { book });
  const stored = await locate(BookRepo).get(book.key);
  return stored !== null && stored.value.purchases.length > book.value.purchases.length;
}
