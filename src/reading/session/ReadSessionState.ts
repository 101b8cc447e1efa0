import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import type { ReadLogEntry } from "@/model/stats/readLogEntries";
import { placeOf, readingOf } from "./addSession";

/** What the reader records after reading, or an entry of the history that is being edited. */
export interface ReadSessionState {
  book: BookEntry;
  /** The reading that the session belongs to; without one, the reading that is under way when it is saved. */
  reading: ReadRecordModel | null;
  status: ReadStatus;
  /** The position that was reached; null for an edited entry that has none. */
  page: number | null;
  star: number;
  comment: string;
  /** When the timer was started; 0 without one. */
  timerStartMillis: number;
  /** How long was read; null for an edited entry that has no time. */
  seconds: number | null;
  sessionTime: Date;
  initialSessionTime: Date;
  editedEntry: ReadLogEntry | null;
  /** No result is shown after the save. */
  suppressResult: boolean;
}

interface NewSession {
  reading?: ReadRecordModel | null;
  timerStartMillis?: number;
  sessionTime?: Date;
  suppressResult?: boolean;
}

function init(
  book: BookEntry,
  seconds: number,
  { reading = null, timerStartMillis = 0, sessionTime = new Date(), suppressResult = false }: NewSession = {},
): ReadSessionState {
  const read = readingOf({ book, reading });
  return {
    book,
    reading,
    status: read?.status ?? "READING",
    page: placeOf(book.value, read).page,
    star: 0,
    comment: "",
    timerStartMillis,
    seconds,
    sessionTime,
    initialSessionTime: sessionTime,
    editedEntry: null,
    suppressResult,
  };
}

function forEntry(book: BookEntry, reading: ReadRecordModel, entry: ReadLogEntry): ReadSessionState {
  const sessionTime = new Date(entry.time);
  return {
    ...init(book, 0, { reading, sessionTime, suppressResult: true }),
    star: reading.star,
    comment: reading.comment ?? "",
    timerStartMillis: entry.timerLog?.readStartedAt ?? 0,
    seconds: entry.timerLog?.elapsedSec ?? null,
    page: entry.pageLog?.page ?? null,
    editedEntry: entry,
  };
}

export const ReadSessionState = { init, forEntry };
