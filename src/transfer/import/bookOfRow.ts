import type { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import type { FieldsOf } from "@/model/mapFields";
import type { ImportedBook, ImportRow } from "./ImportRow";

/** A wrong cell in the column of read counts must not make millions of readings. */
const MOST_READINGS = 100;

/** What a row tells of the one reading that it describes. */
type ReadingFacts = Pick<FieldsOf<ReadRecordModel>, "start" | "end" | "star" | "comment">;

/** What nearly every file tells of a book, and the given fields. */
export function bookOfRow(row: ImportRow, fields: FieldsOf<BookModel> = {}): ImportedBook {
  const pages = row.pages();
  return {
    title: row.text("title"),
    fields: {
      createdAt: row.createdAt,
      authors: row.names("author"),
      publisher: row.text("publisher"),
      isbn: row.isbn(),
      image: row.image(),
      description: row.text("description"),
      tags: row.tags(),
      bookType: row.bookType(),
      totalPage: pages,
      realTotalPage: pages,
      // The last reading tells where the reader is.
      curPage: fields.reads?.at(-1)?.page,
      ...fields,
    },
  };
}

export function readingOfRow(
  row: ImportRow,
  status: ReadStatus,
  fields: FieldsOf<ReadRecordModel> = {},
): ReadRecordModel {
  const pages = row.pages();
  return new ReadRecordModel({
    status,
    bookType: row.bookType(),
    totalPage: pages,
    realTotalPage: pages,
    page: status === "DONE" ? pages : undefined,
    ...fields,
    comment: fields.comment || null,
  });
}

/**
 * The readings of a book that was finished `finished` times and is now in the given status. What the row tells besides
 * belongs to the reading that ended last, or to the one that goes on when there is no other.
 */
export function readingsOfRow(
  row: ImportRow,
  status: ReadStatus | null,
  finished: number,
  { start, end, star, comment }: ReadingFacts,
): ReadRecordModel[] {
  const count = Math.min(MOST_READINGS, Math.max(finished, status === "DONE" ? 1 : 0));
  // Readings without days are told apart by when they were made, so no two may be made at the same time.
  const readings = Array.from({ length: count }, (_, index) =>
    readingOfRow(row, "DONE", {
      nth: index + 1,
      createdAt: row.createdAt + index,
      ...(index === count - 1 && { start, end, star, comment }),
    }),
  );
  if (status === "GIVE_UP" || status === "READING" || status === "PAUSE") {
    const facts = count === 0 ? { start, star, comment, end: status === "GIVE_UP" ? end : 0 } : {};
    readings.push(readingOfRow(row, status, { nth: count + 1, createdAt: row.createdAt + count, ...facts }));
  }
  return readings;
}
