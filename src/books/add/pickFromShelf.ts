import { locate } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { pushPage } from "@/ui/navigation/navigator";
import type { AddTarget } from "./AddTarget";
import { addShelfBook } from "./addShelfBook";

/** Lets the reader look for a book that is on the shelf already, and adds it to the target. */
export async function pickFromShelf(target: AddTarget): Promise<void> {
  const { settings } = locate(SettingsBloc);
  const layout = target.collection
    ? "collectionBooksLayout"
    : target.series
      ? "booksOnSeriesLayout"
      : "wishlistBooksLayout";
  await pushPage("book_search", {
    list: { sortKey: "updatedDESC" },
    layout: settings[layout],
    onPick: async (book, searchPage) => {
      if (await addShelfBook(book, target)) searchPage.close();
    },
  });
}
