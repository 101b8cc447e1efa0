import { readLogEntries } from "../stats/readLogEntries";
import type { ReadRecordModel } from "./ReadRecordModel";

/** What was read in timed sessions that ended at a known position, and how long that took. */
function timedProgress(read: ReadRecordModel): { amount: number; seconds: number } {
  let amount = 0;
  let seconds = 0;
  let previous = 0;
  for (const { timerLog, pageLog } of readLogEntries(read)) {
    if (!pageLog || pageLog.page <= 0) continue;
    if (timerLog && timerLog.elapsedSec > 0) {
      amount += pageLog.page - previous;
      seconds += timerLog.elapsedSec;
    }
    previous = pageLog.page;
  }
  return { amount, seconds };
}

/** Pages, episodes or percent a minute; 0 where it cannot be told, and for books that play at their own speed. */
export function readingSpeedPerMinute(read: ReadRecordModel): number {
  if (read.pageType === "TIME") return 0;
  const { amount, seconds } = timedProgress(read);
  return seconds > 0 ? amount / (seconds / 60) : 0;
}

/** How long the rest of the book will take at the speed so far; 0 where it cannot be told. */
export function remainingSeconds(read: ReadRecordModel): number {
  const remaining = read.totalPage - read.page;
  if (remaining <= 0) return 0;
  if (read.pageType === "TIME") return remaining;
  const speed = readingSpeedPerMinute(read);
  return speed > 0 ? (remaining / speed) * 60 : 0;
}
