import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";

const MOST_BEFORE_PAGE_LOG_MS = 30_000;

/** Brings a book that was stored by an older version into the present form. */
export function upgradeBook(book: BookModel, version: number): void {
  if (version <= 9) for (const read of book.reads) moveTimerLogsToTheirEnd(read);
  if (version < 14) for (const read of book.reads) takeUnitsOf(book, read);
  returnOverdueRentals(book);
}

/** Timer logs once carried the time of their start; the position entered after them tells which ones. */
function moveTimerLogsToTheirEnd(read: ReadRecordModel): void {
  const pageTimes = read.pageLogList.map((log) => log.createdAt);
  for (const log of read.readTimerList) {
    if (pageTimes.includes(log.createdAt)) continue;
    const end = log.createdAt + log.elapsedSec * 1000;
    if (!pageTimes.some((time) => time >= end && time <= end + MOST_BEFORE_PAGE_LOG_MS)) continue;
    log.readStartedAt = log.createdAt;
    log.createdAt = end;
  }
}

function takeUnitsOf({ totalPage, realTotalPage, bookType, pageType }: BookModel, read: ReadRecordModel) {
  Object.assign(read, { totalPage, realTotalPage, bookType, pageType });
}

function returnOverdueRentals(book: BookModel): void {
  for (const rental of book.rentals) {
    if (rental.isOverdue()) rental.returnedAt = rental.dueDate().getTime();
  }
  book.refreshNearestReturnDue();
}
