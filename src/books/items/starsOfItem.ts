import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { isEnded } from "@/model/books/ReadStatus";

/** The stars under which a book stands in a list: those of the reading told of, once it has ended. Null for none. */
export function starsOfItem(book: BookModel, reading: ReadRecordModel | null): number | null {
  if (!reading) return book.lastReadDoneStar || null;
  return (isEnded(reading.status) && reading.star) || null;
}
