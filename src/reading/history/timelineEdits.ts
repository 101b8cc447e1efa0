import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { isOpen } from "@/model/books/ReadStatus";
import { addDays, daysBetween, sameTimeOn } from "@/model/calendarDays";
import { isSameReadingDay } from "@/model/stats/readingDays";
import { type ReadLogEntry, readLogEntries } from "@/model/stats/readLogEntries";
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
      if (!canReopen(book, read)) return false;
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

/**
 * Whether the end of a reading can be taken back: two can't go on at once. One of which nobody knows when it began stands where it
 * was entered until it ends anew, so no other may have begun since.
 */
export function canReopen({ reads }: BookModel, { start, createdAt }: ReadRecordModel): boolean {
  if (reads.some(({ status }) => isOpen(status))) return false;
  return start > 0 || reads.every((read) => read.start <= createdAt);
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

/** Gives an event another time, as near to the wanted one as the order of the reading allows, and answers that time. */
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
      read[entry.kind === "start" ? "start" : "end"] = time;
      if (entry.time > 0) bringDayLogsAlong(read, entry, time);
      return time;
  }
}

/**
 * The start or the end of a reading has moved to another date. What was logged on its day stays where it is, as long as that
 * lies within the reading; else it goes with it, each session at its time of day, but never past one that stays: the last
 * one tells where the reader is.
 */
function bringDayLogsAlong(read: ReadRecordModel, { kind, time: before }: TimelineEntry, now: number): void {
  const days = daysBetween(new Date(before), new Date(now));
  if (days === 0) return;
  const isStart = kind === "start";
  const goesAlong = ({ time }: ReadLogEntry) =>
    (isStart ? time < now : time > now) && isSameReadingDay(time, before);
  const logs = readLogEntries(read);
  const moving = logs.filter(goesAlong);
  const staying = logs.filter((log) => !goesAlong(log) && log.time > before === isStart);
  const others = staying.map(({ time }) => time);
  const first = isStart ? now : Math.max(read.start, ...others) + 1;
  const last = isStart ? Math.min(read.end || Date.now(), ...others) - 1 : now;
  for (const [index, { time, pageLog, timerLog }] of moving.entries()) {
    const moved = sameTimeOn(addDays(new Date(time), days), time).getTime();
    const createdAt = Math.max(Math.min(moved, last - (moving.length - 1 - index)), first + index);
    if (pageLog) pageLog.createdAt = createdAt;
    if (!timerLog) continue;
    timerLog.createdAt = createdAt;
    timerLog.readStartedAt = createdAt - timerLog.elapsedSec * 1000;
  }
}

/** So that there is room for sessions that go along. */
const MINUTE = 60_000;

/**
 * From when to when an event can lie: the pauses of a reading lie within it, one after the other, and all in the past. Its
 * start and its end don't pass what was logged on other days.
 */
export function possibleTimes(read: ReadRecordModel, entry: TimelineEntry): [first: number, last: number] {
  const pauses = read.readPauseList;
  const end = read.end || Date.now();
  const pause = storedPause(read, entry);
  if (pause) {
    const index = pauses.indexOf(pause);
    if (entry.kind === "resume") return [pause.start, pauses[index + 1]?.start || end];
    return [pauses[index - 1]?.end || read.start, pause.end || end];
  }
  const isStart = entry.kind === "start";
  const logged = readLogEntries(read)
    .map(({ time }) => time)
    .filter((time) => !isSameReadingDay(time, entry.time) && time > entry.time === isStart);
  const paused = pauses.flatMap((each) => [each.start, each.end]).filter((time) => time > 0);
  return isStart
    ? [1, Math.min(end, ...paused, ...logged.map((time) => time - MINUTE))]
    : [Math.max(read.start, ...paused, ...logged.map((time) => time + MINUTE)), Date.now()];
}

function storedPause(read: ReadRecordModel, entry: TimelineEntry) {
  if (entry.kind !== "pause" && entry.kind !== "resume") return undefined;
  return read.readPauseList.find(({ createdAt }) => createdAt === entry.pause.createdAt);
}
