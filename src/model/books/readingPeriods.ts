import { DateRange } from "../stats/dateRanges";
import { readingDayEnd, readingDayStart } from "../stats/readingDays";
import type { BookEntry } from "./BookEntry";
import type { ReadRecordModel } from "./ReadRecordModel";

/** In which days, months and years a reading took place. */

export function endOrNowMillis(read: ReadRecordModel): number {
  return read.end > 0 ? read.end : Date.now();
}

/** Whether the book was finished in a year, or in one month of it. Months count from 1. */
export function isDoneIn(read: ReadRecordModel, year: number, month?: number): boolean {
  if (read.end < 1 || read.status !== "DONE") return false;
  const day = readingDayStart(read.end);
  return day.getFullYear() === year && (month === undefined || day.getMonth() + 1 === month);
}

/** Whether the days from the start of a reading to its end, or to now, share a moment with a range. */
export function touchesRange(read: ReadRecordModel, range: DateRange): boolean {
  const begun = startOrFirstLog(read);
  if (begun < 1) return false;
  const span = { start: readingDayStart(begun), end: readingDayEnd(endOrNowMillis(read)) };
  return span.start <= span.end && DateRange.overlaps(range, span);
}

/** Books that other apps list as being read come without a start, and what is read in them since counts all the same. */
function startOrFirstLog({ start, pageLogList, readTimerList }: ReadRecordModel): number {
  if (start > 0) return start;
  const logs = [...pageLogList, ...readTimerList];
  return logs.length > 0 ? Math.min(...logs.map(({ createdAt }) => createdAt)) : 0;
}

export interface BookReadsInRange {
  book: BookEntry;
  reads: ReadRecordModel[];
}

/** The books that were read in a range, each with the readings that touch it; the earliest begun come first. */
export function booksReadInRange(books: readonly BookEntry[], range: DateRange): BookReadsInRange[] {
  return books
    .map((book) => ({ book, reads: book.value.reads.filter((read) => touchesRange(read, range)) }))
    .filter(({ reads }) => reads.length > 0)
    .sort((a, b) => a.reads[0]!.start - b.reads[0]!.start);
}
