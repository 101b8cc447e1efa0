import type { PageLogModel } from "../books/PageLogModel";
import type { ReadRecordModel } from "../books/ReadRecordModel";
import type { ReadTimerLogModel } from "../books/ReadTimerLogModel";
import type { RecordBaseModel } from "../RecordBaseModel";
import { DateRange } from "./dateRanges";
import { readingDayRange } from "./readingDays";
import { isDuring } from "./timerLogDays";

/** One step of a reading: a timed session, a position that was reached, or both where they were saved together. */
export interface ReadLogEntry {
  time: number;
  timerLog: ReadTimerLogModel | null;
  pageLog: PageLogModel | null;
}

/** The steps of a reading in order of time. What was saved at once belongs together, or else within the same minute. */
export function readLogEntries(read: ReadRecordModel): ReadLogEntry[] {
  const entries = read.pageLogList.map(
    (pageLog): ReadLogEntry => ({ time: timeOf(pageLog), timerLog: null, pageLog }),
  );
  const others = joinSessions(entries, read.readTimerList, (time) => time);
  for (const timerLog of joinSessions(entries, others, minuteOf)) {
    entries.push({ time: timeOf(timerLog), timerLog, pageLog: null });
  }
  return entries.sort((a, b) => a.time - b.time);
}

/** Gives each session to the first position of its time that has none yet. Answers with those that are left over. */
function joinSessions(
  entries: readonly ReadLogEntry[],
  sessions: ReadTimerLogModel[],
  keyOf: (time: number) => number,
): ReadTimerLogModel[] {
  if (sessions.length === 0) return sessions;
  const free = new Map<number, ReadLogEntry[]>();
  for (const entry of entries) {
    if (entry.timerLog) continue;
    const key = keyOf(entry.time);
    const others = free.get(key);
    if (others) others.push(entry);
    else free.set(key, [entry]);
  }
  return sessions.filter((timerLog) => {
    const time = timeOf(timerLog);
    const partner = free.get(keyOf(time))?.shift();
    if (partner) Object.assign(partner, { time, timerLog });
    return !partner;
  });
}

/** Steps are told apart by their time, so no two may have the same: the first free time from a given one on. */
export function freeLogTime(read: ReadRecordModel, time: number): number {
  const taken = new Set([...read.pageLogList, ...read.readTimerList].map((log) => log.createdAt));
  let free = time;
  while (taken.has(free)) free++;
  return free;
}

const timeOf = (log: RecordBaseModel) => log.createdAtDateTime().getTime();

const minuteOf = (time: number) => Math.floor(time / 60_000);

/** The steps that belong to the reading day of a time; a session over midnight belongs to both days. */
export function readLogEntriesOfDay(read: ReadRecordModel, day: Date | number): ReadLogEntry[] {
  const range = readingDayRange(day);
  return readLogEntries(read).filter(
    ({ timerLog, pageLog }) =>
      (pageLog && DateRange.holds(range, pageLog.createdAtDateTime())) ||
      (timerLog && isDuring(timerLog, range)),
  );
}
