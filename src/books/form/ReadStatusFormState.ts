import type { BookModel } from "@/model/books/BookModel";
import { ReadPauseModel } from "@/model/books/ReadPauseModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { isEnded, type ReadStatus } from "@/model/books/ReadStatus";
import { startTimeOn } from "@/reading/steps/chosenTimes";

/** Where the reader stands with a new book. */
export interface ReadStatusFormState {
  status: ReadStatus;
  /** Days; null while they are not known, or have no meaning for the status. */
  start: Date | null;
  end: Date | null;
  pause: Date | null;
  star: number;
  comment: string;
}

/** What holds for a status until the reader says more: all of it happened today. */
export function readStatusForm(status: ReadStatus): ReadStatusFormState {
  const today = new Date();
  return {
    status,
    start: status === "NOT_STARTED" ? null : today,
    end: isEnded(status) ? today : null,
    pause: status === "PAUSE" ? today : null,
    star: 0,
    comment: "",
  };
}

/** The first reading of a book. */
export function firstReadingOf(
  { status, star, comment, ...days }: ReadStatusFormState,
  { bookType, pageType, totalPage, realTotalPage }: BookModel,
): ReadRecordModel {
  const [start, end, pause] = [days.start, days.end, days.pause].map((day) => (day ? startTimeOn(day) : 0));
  return new ReadRecordModel({
    status,
    start,
    end,
    star,
    comment,
    bookType,
    pageType,
    totalPage,
    realTotalPage,
    readPauseList: status === "PAUSE" ? [new ReadPauseModel({ start: pause })] : [],
  });
}
