import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { dayNumber, sameTimeOn } from "@/model/calendarDays";
import { isSameReadingDay } from "@/model/stats/readingDays";
import { freeLogTime, type ReadLogEntry, readLogEntries } from "@/model/stats/readLogEntries";
import type { TimelineEntry } from "./timelineEntries";

/**
 * What a change of a reading's history does to the reading. The entry may have been shown for a while: its records are
 * looked up in the reading as it is stored now.
 */

/** Answers whether there was anything to delete. The start goes only with the whole reading. */
export function deleteTimelineEvent(book: BookModel, read: ReadRecordModel, entry: TimelineEntry): boolean {
  switch (entry.kind) {
    case "start":
      return false;
    case "done":
    case "giveUp":
      // Without its end, an earlier reading would go on beside the later ones.
      if (read.end < 1 || book.latestRead() !== read) return false;
      read.reopen(book);
      return true;
    case "pause":
    case "resume": {
      const pause = storedPause(read, entry);
      if (!pause) return false;
      if (entry.kind === "pause") read.removePause(pause);
      else read.replacePause(pause, 0);
      return true;
    }
    case "session":
      return deleteSession(book, read, entry.log);
  }
}

function deleteSession(book: BookModel, read: ReadRecordModel, { pageLog, timerLog }: ReadLogEntry): boolean {
  const { pageLogList, readTimerList } = read;
  read.pageLogList = pageLogList.filter(
    (log) => log.createdAt !== pageLog?.createdAt || log.page !== pageLog.page,
  );
  read.readTimerList = readTimerList.filter(
    (log) => log.createdAt !== timerLog?.createdAt || log.elapsedSec !== timerLog.elapsedSec,
  );
  const hasPosition = read.pageLogList.length < pageLogList.length;
  if (hasPosition) read.followPageLogs(book);
  return hasPosition || read.readTimerList.length < readTimerList.length;
}

/**
 * Gives an event another time, as near to the wanted one as the order of the reading allows, and answers that time. When
 * the start or the end moves to another date, what was logged on its day goes with it.
 */
export function moveTimelineEvent(read: ReadRecordModel, entry: TimelineEntry, wanted: Date): number | null {
  const [first, last] = possibleTimes(read, entry);
  // Nothing ends before it began, even when the clock was set back and there is no time between the two.
  const time = Math.max(Math.min(wanted.getTime(), last), first);
  switch (entry.kind) {
    case "session":
      return null;
    case "pause":
    case "resume": {
      const pause = storedPause(read, entry);
      if (!pause) return null;
      pause[entry.kind === "pause" ? "start" : "end"] = time;
      return time;
    }
    default:
      if (entry.time > 0) moveDayLogs(read, entry.time, new Date(time));
      read[entry.kind === "start" ? "start" : "end"] = time;
      return time;
  }
}

/** Moves what was logged on the reading day of a time to another date. Each session keeps its time of day. */
function moveDayLogs(read: ReadRecordModel, day: number, date: Date): void {
  if (dayNumber(new Date(day)) === dayNumber(date)) return;
  for (const { time, pageLog, timerLog } of readLogEntries(read)) {
    if (!isSameReadingDay(time, day)) continue;
    const createdAt = freeLogTime(read, Math.min(sameTimeOn(date, time).getTime(), Date.now()));
    if (pageLog) pageLog.createdAt = createdAt;
    if (!timerLog) continue;
    timerLog.createdAt = createdAt;
    timerLog.readStartedAt = createdAt - timerLog.elapsedSec * 1000;
  }
}

/** From when to when an event can lie: the pauses of a reading lie within it, one after the other, and all in the past. */
export function possibleTimes(read: ReadRecordModel, entry: TimelineEntry): [first: number, last: number] {
  const pauses = read.readPauseList;
  const end = read.end || Date.now();
  const pause = storedPause(read, entry);
  if (pause) {
    const index = pauses.indexOf(pause);
    if (entry.kind === "resume") return [pause.start, pauses[index + 1]?.start || end];
    return [pauses[index - 1]?.end || read.start, pause.end || end];
  }
  const times = pauses.flatMap((each) => [each.start, each.end]).filter((time) => time > 0);
  return entry.kind === "start" ? [1, Math.min(end, ...times)] : [Math.max(read.start, ...times), Date.now()];
}

function storedPause(read: ReadRecordModel, entry: TimelineEntry) {
  if (entry.kind !== "pause" && entry.kind !== "resume") return undefined;
  return read.readPauseList.find(({ createdAt }) => createdAt === entry.pause.createdAt);
}
