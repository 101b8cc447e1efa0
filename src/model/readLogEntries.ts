import { DateRange } from "./dateRanges";
import type { PageLogModel } from "./PageLogModel";
import type { ReadRecordModel } from "./ReadRecordModel";
import type { ReadTimerLogModel } from "./ReadTimerLogModel";
import { readingDayRange } from "./readingDays";
import { isDuring } from "./timerLogDays";

/** One step of a reading: a timed session, a position that was reached, or both where they were saved together. */
export interface ReadLogEntry {
  time: number;
  timerLog: ReadTimerLogModel | null;
  pageLog: PageLogModel | null;
}

/** The steps of a reading in order of time. What was saved within the same minute belongs together. */
export function readLogEntries(read: ReadRecordModel): ReadLogEntry[] {
  const entries: ReadLogEntry[] = [];
  const withoutSession = new Map<number, ReadLogEntry[]>();

  for (const pageLog of read.pageLogList) {
    const entry = { time: pageLog.createdAtDateTime().getTime(), timerLog: null, pageLog };
    const minute = minuteOf(entry.time);
    const others = withoutSession.get(minute);
    if (others) others.push(entry);
    else withoutSession.set(minute, [entry]);
    entries.push(entry);
  }
  for (const timerLog of read.readTimerList) {
    const time = timerLog.createdAtDateTime().getTime();
    const partner = withoutSession.get(minuteOf(time))?.shift();
    if (partner) Object.assign(partner, { time, timerLog });
    else entries.push({ time, timerLog, pageLog: null });
  }
  return entries.sort((a, b) => a.time - b.time);
}

/** Steps are told apart by their time, so no two may have the same: the first free time from a given one on. */
export function freeLogTime(read: ReadRecordModel, time: number): number {
  const taken = new Set([...read.pageLogList, ...read.readTimerList].map((log) => log.createdAt));
  let free = time;
  while (taken.has(free)) free++;
  return free;
}

function minuteOf(time: number): number {
  return Math.floor(time / 60_000);
}

/** The steps that belong to the reading day of a time; a session over midnight belongs to both days. */
export function readLogEntriesOfDay(read: ReadRecordModel, day: Date | number): ReadLogEntry[] {
  const range = readingDayRange(day);
  return readLogEntries(read).filter(
    ({ timerLog, pageLog }) =>
      (pageLog && DateRange.holds(range, pageLog.createdAtDateTime())) ||
      (timerLog && isDuring(timerLog, range)),
  );
}
