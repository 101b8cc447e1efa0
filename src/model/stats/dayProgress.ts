import type { ReadRecordModel } from "../books/ReadRecordModel";
import { greatestBy } from "../greatestBy";
import { readingDayEnd, readingDayStart } from "./readingDays";
import { type ReadLogEntry, readLogEntries, readLogEntriesOfDay } from "./readLogEntries";
import { shareOfDay, timerLogEnd } from "./timerLogDays";

/** How far a reading has come by the end of each reading day, in the unit of its page type. */

/** The progress after one step, as far as the day reaches: a session over its end counts by its share of seconds. */
export function applyProgress(entry: ReadLogEntry, day: Date | number, prior: number): number {
  const page = entry.pageLog?.page ?? 0;
  if (page <= 0) return prior;
  if (entry.time <= readingDayEnd(day).getTime()) return page;
  const share = entry.timerLog ? shareOfDay(entry.timerLog, day) : 1;
  return Math.floor(prior + (page - prior) * share);
}

export function progressAtDayStart(read: ReadRecordModel, day: Date | number): number {
  const start = readingDayStart(day);
  const earlier = read.pageLogList.filter((log) => log.createdAtDateTime() < start);
  const reached = greatestBy(earlier, (log) => log.createdAt)?.page ?? 0;

  const dayBefore = readingDayStart(day, { shift: -1 });
  const last = readLogEntriesOfDay(read, dayBefore).at(-1);
  return (last && applyProgress(last, dayBefore, reached)) || reached;
}

/** The progress at the end of a day with these steps; 0 for a day without any. */
export function progressAt(
  read: ReadRecordModel,
  day: Date | number,
  entries: readonly ReadLogEntry[],
): number {
  if (entries.length === 0) return 0;
  return entries.reduce((prior, entry) => applyProgress(entry, day, prior), progressAtDayStart(read, day));
}

export function progressOnDate(read: ReadRecordModel, day: Date | number): number {
  return progressAt(read, day, readLogEntriesOfDay(read, day));
}

/** The progress at the last moment of a day, whenever it was made. */
export function progressBeforeDay(
  read: ReadRecordModel,
  lastMoment: Date,
  entries: readonly ReadLogEntry[] = readLogEntries(read),
): number {
  const moment = lastMoment.getTime();
  for (const { time, pageLog, timerLog } of entries.toReversed()) {
    if (pageLog && time <= moment) return pageLog.page;
    if (timerLog && timerLog.readStartedAt <= moment) {
      return progressOnDate(read, Math.min(moment, timerLogEnd(timerLog)));
    }
  }
  return 0;
}

/** What a day added to the progress: below 0 when the reader went back, and 0 on a day without any step. */
export function progressGainOfDay(read: ReadRecordModel, day: Date | number): number {
  const progress = progressOnDate(read, day);
  if (progress === 0) return 0;
  return progress - progressBeforeDay(read, readingDayEnd(readingDayStart(day, { shift: -1 })));
}

/** What an amount of progress comes to in pages of the printed book. */
export function progressToPages(read: ReadRecordModel, amount: number): number {
  if (amount <= 0) return 0;
  if (read.pageType === "PAGE" || read.pageType === "EPISODE") return amount;
  const whole = read.pageType === "PERCENT" ? 100 : read.totalPage;
  return whole > 0 && read.realTotalPage > 0 ? (amount / whole) * read.realTotalPage : 0;
}
