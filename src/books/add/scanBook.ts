import { BookSearchResult } from "@/model/books/BookSearchResult";
import { logError } from "@/platform/log";
import { translate } from "@/text/texts";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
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
    if (!book) tellNothingFound();
    else if (others.length > 0) await pushPage("new_book_search", { found, target });
    else await openFoundBook(withIsbn(book, found.query), target);
  } catch (error) {
    logError("What a barcode led to can't be opened", error);
    tellNothingFound();
  }
}

/** A QR code may hold anything. */
function withIsbn(book: BookSearchResult, scanned: string): BookSearchResult {
  const isScanned = book.isbn === "" && /^\d{13}$/.test(scanned);
  return isScanned ? new BookSearchResult({ ...book, isbn: scanned }) : book;
}

function tellNothingFound(): void {
  showMessageDialog(translate("errorSearchBook.message"), { title: translate("errorSearchBook.title") });
}
