import type { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import type { PageType } from "@/model/books/PageType";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { isOpen } from "@/model/books/ReadStatus";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { freeLogTime } from "@/model/stats/readLogEntries";
import { UNCHANGED } from "@/storage/SyncingRepo";
import type { ReadingChange } from "../steps/ChangeReadingsUseCase";
import type { ReadSessionState } from "./ReadSessionState";

/** What a session became in the log of its reading. */
export interface AddedSession {
  timerLog: ReadTimerLogModel | null;
  pageLog: PageLogModel | null;
  /** The position before the session. */
  pageBefore: number;
  change: ReadingChange | typeof UNCHANGED;
}

export interface ReadingPlace {
  pageType: PageType;
  totalPage: number;
  page: number;
}

/** The reading that a session belongs to, as far as is known before it is saved. */
export function readingOf({
  book,
  reading,
}: Pick<ReadSessionState, "book" | "reading">): ReadRecordModel | null {
  return reading ?? book.value.latestReadWithStatus("READING");
}

/**
 * Unit, total and position of a reading. An earlier one keeps its own when the book is read in another form now; and one that
 * goes on is where its last session has led, also where an older app has left the book elsewhere.
 */
export function placeOf(book: BookModel, read: ReadRecordModel | null): ReadingPlace {
  const hasOwnPlace = read && isOpen(read.status) && read.pageLogList.length > 0;
  if (read && (hasOwnPlace || read.nth !== book.latestRead()?.nth)) return read;
  return { pageType: book.pageType, totalPage: book.totalPage, page: book.curPage };
}

/** Whether the book is read to its end. A position that stays as it was ends nothing by itself. */
export function finishesReading(
  { status, page }: Pick<ReadSessionState, "status" | "page">,
  place: ReadingPlace,
): boolean {
  if (status !== "READING") return status === "DONE";
  return place.totalPage > 0 && (page ?? 0) >= place.totalPage && page !== place.page;
}

/** Adds a session to a reading. It may end or pause the reading, unless that is over or paused already. */
export function addSession(book: BookModel, read: ReadRecordModel, entered: ReadSessionState): AddedSession {
  const session = { ...entered, sessionTime: timeOfSession(read, entered) };
  const place = { ...placeOf(book, read) };
  // As the reader saw it: another device may have read on since.
  const shownPlace = placeOf(session.book.value, readingOf(session));
  const isFinished = finishesReading(session, shownPlace);
  const createdAt = freeLogTime(read, session.sessionTime.getTime());
  const timerLog = addTimerLog(read, session, createdAt);
  const pageLog = session.page === shownPlace.page ? null : addPageLog(read, session, place, createdAt);
  if (pageLog) read.followPageLogs(book);
  const added = { timerLog, pageLog, pageBefore: place.page };

  const kind = session.timerStartMillis > 0 ? "timed" : "untimed";
  if (read.status === "READING") {
    if (session.status === "PAUSE") {
      read.pause(book, session.sessionTime);
      return { ...added, change: { reason: "session", session: kind } };
    }
    if (isFinished) {
      read.finish(book, session, true, createdAt);
      return { ...added, change: { reason: "readDone", isNewlyDone: true, session: kind } };
    }
    if (session.status === "GIVE_UP") {
      read.giveUp(book, session, true);
      return { ...added, change: { reason: "giveUp", isNewlyDone: true, session: kind } };
    }
  }
  return { ...added, change: timerLog || pageLog ? { reason: "session", session: kind } : UNCHANGED };
}

/** Whether the entry that is edited is still in the log. */
export function hasEntry(read: ReadRecordModel, { editedEntry }: ReadSessionState): boolean {
  const { pageLog, timerLog } = editedEntry ?? {};
  return Boolean(sameLog(read.pageLogList, pageLog) || sameLog(read.readTimerList, timerLog));
}

/** Changes an entry of the log. Answers whether there was anything to change. */
export function editSession(book: BookModel, read: ReadRecordModel, session: ReadSessionState): boolean {
  const { editedEntry, page, seconds, sessionTime, initialSessionTime } = session;
  const pageLog = sameLog(read.pageLogList, editedEntry?.pageLog);
  const timerLog = sameLog(read.readTimerList, editedEntry?.timerLog);
  const isMoved = sessionTime.getTime() !== initialSessionTime.getTime();
  const hasPageChanged = pageLog && (isMoved || pageLog.page !== page);
  const hasTimeChanged = timerLog && (isMoved || timerLog.elapsedSec !== seconds);
  if (!hasPageChanged && !hasTimeChanged) return false;

  const createdAt = isMoved ? freeLogTime(read, sessionTime.getTime()) : null;
  if (hasPageChanged) {
    pageLog.createdAt = createdAt ?? pageLog.createdAt;
    pageLog.page = page ?? pageLog.page;
    read.followPageLogs(book);
  }
  if (hasTimeChanged) {
    timerLog.createdAt = createdAt ?? timerLog.createdAt;
    timerLog.elapsedSec = seconds ?? timerLog.elapsedSec;
    timerLog.readStartedAt = timerLog.createdAt - timerLog.elapsedSec * 1000;
  }
  return true;
}

/** One that the reader has dated stays there. */
function timeOfSession(read: ReadRecordModel, { sessionTime, initialSessionTime }: ReadSessionState): Date {
  const time = sessionTime.getTime();
  if (!isOpen(read.status) || time !== initialSessionTime.getTime()) return sessionTime;
  read.correctFutureSitting(time);
  return new Date(read.timeOfNewSession(time));
}

function addTimerLog(
  read: ReadRecordModel,
  { seconds, timerStartMillis, sessionTime, initialSessionTime }: ReadSessionState,
  createdAt: number,
): ReadTimerLogModel | null {
  if (!seconds || seconds < 1) return null;
  const isStartKnown = timerStartMillis > 0 && sessionTime.getTime() === initialSessionTime.getTime();
  // The clock may have been set back since, or the reader has read longer than the timer ran.
  const latestStart = createdAt - seconds * 1000;
  const readStartedAt = isStartKnown ? Math.min(timerStartMillis, latestStart) : latestStart;
  const log = new ReadTimerLogModel({ createdAt, elapsedSec: seconds, readStartedAt });
  read.readTimerList.push(log);
  return log;
}

function addPageLog(
  read: ReadRecordModel,
  { page }: ReadSessionState,
  place: ReadingPlace,
  createdAt: number,
): PageLogModel | null {
  if (page === null || page === place.page) return null;
  const log = new PageLogModel({ createdAt, page, pageType: place.pageType });
  read.pageLogList.push(log);
  return log;
}

function sameLog<T extends { createdAt: number }>(logs: readonly T[], log: T | null | undefined) {
  return log && logs.find(({ createdAt }) => createdAt === log.createdAt);
}
