import type { BookEntry } from "../books/BookEntry";
import type { BookType } from "../books/BookType";
import type { ReadRecordModel } from "../books/ReadRecordModel";
import { booksReadInRange } from "../books/readingPeriods";
import { wholePosition } from "../books/rescale";
import type { DayAmounts } from "../goals/goalProgress";
import { progressAt, progressBeforeDay, progressGainOfDay, progressToPages } from "./dayProgress";
import { isSameReadingDay, readingDayEnd, readingDayRange, readingDayStart } from "./readingDays";
import { sumOf } from "./readingTallies";
import { readLogEntriesOfDay } from "./readLogEntries";
import { secondsInDay } from "./timerLogDays";

/** What one reading came to on one day. */
export interface DailyBookStat extends DayAmounts {
  book: BookEntry;
  read: ReadRecordModel;
  /** In the unit of the reading's page type, at the end of the day before and of this one. */
  progressBefore: number;
  progressEnd: number;
}

/** The readings that went on or were finished on a reading day, of the kinds of books that the reader counts. */
export function dailyBookStats(
  books: readonly BookEntry[],
  day: Date,
  bookTypes: readonly BookType[],
): DailyBookStat[] {
  return booksReadInRange(books, readingDayRange(day))
    .flatMap(({ book, reads }) => reads.map((read) => ({ book, read })))
    .filter(({ read }) => bookTypes.includes(read.bookType))
    .map(({ book, read }) => dailyBookStat(book, read, day))
    .filter(
      ({ percent, pages, seconds, finishedToday }) =>
        percent > 0 || pages > 0 || seconds > 0 || finishedToday,
    );
}

function dailyBookStat(book: BookEntry, read: ReadRecordModel, day: Date): DailyBookStat {
  const progressBefore = progressBeforeDay(read, readingDayEnd(readingDayStart(day, { shift: -1 })));
  const progressEnd = progressAt(read, day, readLogEntriesOfDay(read, day));
  const gain = Math.max(0, progressEnd - progressBefore);
  // The difference of what is shown, also where a log from another unit lies within a page.
  const placeOf = (position: number) => wholePosition(read.pageType, position);
  return {
    book,
    read,
    progressBefore,
    progressEnd,
    pages: progressToPages(read, placeOf(progressEnd) - placeOf(progressBefore)),
    percent: read.totalPage > 0 ? (gain / read.totalPage) * 100 : 0,
    seconds: secondsOfDay(read, day),
    finishedToday: isFinishedOn(read, day),
  };
}

export function secondsOfDay(read: ReadRecordModel, day: Date): number {
  return sumOf(read.readTimerList, (log) => secondsInDay(log, day));
}

export function isFinishedOn(read: ReadRecordModel, day: Date): boolean {
  return read.status === "DONE" && read.end > 0 && isSameReadingDay(read.end, day);
}

/** Whether something was read on a day, whatever the kind of book. */
export function hasReadOn(books: readonly BookEntry[], day: Date): boolean {
  return booksReadInRange(books, readingDayRange(day)).some(({ reads }) =>
    reads.some(
      (read) => secondsOfDay(read, day) > 0 || isFinishedOn(read, day) || progressGainOfDay(read, day) > 0,
    ),
  );
}
