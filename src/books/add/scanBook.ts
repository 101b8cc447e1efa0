import { BookSearchResult } from "@/model/books/BookSearchResult";
import { isBarcodeOfBook } from "@/model/books/isbn";
import { logError } from "@/platform/log";
import { translate } from "@/text/texts";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import type { AddTarget } from "./AddTarget";
import { openFoundBook } from "./openFoundBook";
import { typeIn } from "./typeIn";

/** Lets the reader hold a book before the camera, and goes on with what its barcode leads to. */
export async function scanBook(target: AddTarget): Promise<void> {
  const found = await pushPage("barcode_scan");
  if (!found) return;
  if (found === "typeIn") return void (await typeIn(target));
  try {
    const [book, ...others] = found.results;
    if (!book) await offerToTypeIn(target, found.query);
    else if (others.length > 0) await pushPage("new_book_search", { found, target });
    else await openFoundBook(withIsbn(book, found.query), target);
  } catch (error) {
    logError("What a barcode led to can't be opened", error);
    await offerToTypeIn(target, found.query);
  }
}

/** A price tag or a QR code is no number of a book. */
const isbnOf = (scanned: string) => (isBarcodeOfBook(scanned) ? scanned : "");

function withIsbn(book: BookSearchResult, scanned: string): BookSearchResult {
  return book.isbn ? book : new BookSearchResult({ ...book, isbn: isbnOf(scanned) });
}

/** No store knows the book, but its number is known by now. */
async function offerToTypeIn(target: AddTarget, scanned: string): Promise<void> {
  const answer = await showConfirmDialog({
    title: translate("errorSearchBook.title"),
    message: translate("errorSearchBook.message"),
    confirmText: translate("books.newSearch.enter.title"),
  });
  if (answer === "ok") await typeIn(target, { isbn: isbnOf(scanned) });
}
