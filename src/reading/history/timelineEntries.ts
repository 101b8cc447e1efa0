import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadPauseModel } from "@/model/books/ReadPauseModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { isEnded } from "@/model/books/ReadStatus";
import { applyProgress } from "@/model/stats/dayProgress";
import { isSameReadingDay, readingDayRange, readingDayStart } from "@/model/stats/readingDays";
import { type ReadLogEntry, readLogEntries } from "@/model/stats/readLogEntries";
import { isDuring, secondsInDay, timerLogEnd } from "@/model/stats/timerLogDays";

interface TimelineEvent {
  book: BookEntry;
  reading: ReadRecordModel;
  /** Below 1 when it is not known. */
  time: number;
}

interface StartEntry extends TimelineEvent {
  kind: "start";
}

interface PauseEntry extends TimelineEvent {
  kind: "pause" | "resume";
  pause: ReadPauseModel;
}

export interface SessionEntry extends TimelineEvent {
  kind: "session";
  log: ReadLogEntry;
  /** When it began; null for a position that was entered without a time. */
  start: number | null;
  seconds: number;
  /** The position that was reached; null for a session that only has its time. */
  value: number | null;
  valueBefore: number;
}

interface FinishEntry extends TimelineEvent {
  kind: "done" | "giveUp";
}

/** Something that happened in a reading. */
export type TimelineEntry = StartEntry | PauseEntry | SessionEntry | FinishEntry;

/** Everything that happened in a reading, from its start to its end. */
export function readingTimeline(book: BookEntry, reading: ReadRecordModel): TimelineEntry[] {
  const steps = [...timelineReadLogEntries(book, reading), ...timelinePauseEntries(book, reading)];
  steps.sort((a, b) => a.time - b.time);
  const all = [timelineStartEntry(book, reading), ...steps, timelineFinishEntry(book, reading)];
  return all.filter((entry) => entry !== null);
}

// With a day, each of these gives only what falls on that reading day.

export function timelineStartEntry(book: BookEntry, reading: ReadRecordModel, day?: Date): StartEntry | null {
  const { status, start: time } = reading;
  return status !== "NOT_STARTED" && isOn(day, time) ? { kind: "start", book, reading, time } : null;
}

export function timelineFinishEntry(
  book: BookEntry,
  reading: ReadRecordModel,
  day?: Date,
): FinishEntry | null {
  const { status, end: time } = reading;
  if (!isEnded(status) || !isOn(day, time)) return null;
  return { kind: status === "DONE" ? "done" : "giveUp", book, reading, time };
}

export function timelinePauseEntries(book: BookEntry, reading: ReadRecordModel, day?: Date): PauseEntry[] {
  return reading.readPauseList
    .flatMap((pause): PauseEntry[] => {
      const event = { book, reading, pause };
      const begin = { ...event, kind: "pause", time: pause.start } as const;
      return pause.end > 0 ? [begin, { ...event, kind: "resume", time: pause.end }] : [begin];
    })
    .filter(({ time }) => isOn(day, time));
}

export function timelineReadLogEntries(
  book: BookEntry,
  reading: ReadRecordModel,
  day?: Date,
): SessionEntry[] {
  const entries: SessionEntry[] = [];
  let valueBefore = 0;
  for (const log of readLogEntries(reading)) {
    const { timerLog, pageLog } = log;
    const isTimed = timerLog !== null && timerLog.readStartedAt > 0;
    const entry: SessionEntry = {
      kind: "session",
      book,
      reading,
      log,
      time: isTimed ? timerLogEnd(timerLog) : log.time,
      start: isTimed ? timerLog.readStartedAt : null,
      seconds: timerLog?.elapsedSec ?? 0,
      value: pageLog?.page ?? null,
      valueBefore,
    };
    const shown = day ? partOfDay(entry, day) : entry;
    if (shown) entries.push(shown);
    valueBefore = pageLog?.page ?? valueBefore;
  }
  return entries;
}

/** What of a session lies within a reading day, with its share of the progress. */
function partOfDay(entry: SessionEntry, day: Date): SessionEntry | null {
  const { log, start, value, valueBefore } = entry;
  if (!log.timerLog || start === null) return isOn(day, entry.time) ? entry : null;
  const range = readingDayRange(day);
  if (!isDuring(log.timerLog, range)) return null;
  const hasBegunBefore = start < range.start.getTime();
  const dayBefore = readingDayStart(day, { shift: -1 });
  return {
    ...entry,
    start: Math.max(start, range.start.getTime()),
    time: Math.min(entry.time, range.end.getTime()),
    seconds: secondsInDay(log.timerLog, day),
    value: value === null ? null : applyProgress(log, day, valueBefore),
    valueBefore: hasBegunBefore ? applyProgress(log, dayBefore, valueBefore) : valueBefore,
  };
}

function isOn(day: Date | undefined, time: number): boolean {
  return !day || isSameReadingDay(time, day);
}
