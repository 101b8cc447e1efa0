import type { BookModel } from "@/model/books/BookModel";
import type { BookSearchResult } from "@/model/books/BookSearchResult";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { pushPage } from "@/ui/navigation/navigator";
import type { AddTarget } from "./AddTarget";
import { addShelfBook } from "./addShelfBook";
import { newBookFromSearchResult } from "./newBook";

/**
 * What becomes of a book that the reader has found: a new one is added, one that is on the shelf comes to the target, or
 * shows its page. Answers with the book if it was new and has been stored.
 */
export async function openFoundBook(
  result: BookSearchResult,
  target: AddTarget,
): Promise<KeyedRecord<string, BookModel> | undefined> {
  const { localBook } = result;
  const { collection, series, isPurchase, isWish } = target;
  if (!localBook) {
    const book = newBookFromSearchResult(locate(SettingsBloc).settings, result, target);
    return pushPage("book_input_new", { book, isPurchase });
  }
  if (collection || series || (isWish && !isPurchase)) await addShelfBook(localBook, target);
  else if (isPurchase) await pushPage("book_purchase_log", { book: localBook });
  else await pushPage("book_detail", { bookKey: localBook.key });
  return undefined;
}
