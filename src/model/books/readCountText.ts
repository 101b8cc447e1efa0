import { ordinalText } from "@/text/ordinalText";
import { translate } from "@/text/texts";
import type { BookModel } from "./BookModel";
import type { ReadRecordModel } from "./ReadRecordModel";

/** How often a book was read, or for which time it is being read; empty for one that was only begun. */
export function readCountText(book: BookModel): string {
  if (book.isNotStarted()) return translate("books.readCount.zero");
  if (book.statusList.includes("READING")) {
    const nth = book.latestRead()!.nth;
    return nth === 1
      ? translate("books.readCount.one")
      : translate("books.readCount.other", [ordinalText(nth)]);
  }
  const done = book.readsWithStatus("DONE").length;
  return done === 0 ? "" : doneText(done);
}

/** How often the book had been read to its end once a reading was over. */
export function doneReadsUpTo(book: BookModel, { nth }: ReadRecordModel): number {
  return book.readsWithStatus("DONE").filter((read) => read.nth <= nth).length;
}

/** For which time a reading brought the book to its end. */
export function doneOrdinalText(book: BookModel, read: ReadRecordModel): string {
  return doneText(doneReadsUpTo(book, read));
}

function doneText(times: number): string {
  return times === 1
    ? translate("books.readDone.one")
    : translate("books.readDone.other", [ordinalText(times)]);
}
