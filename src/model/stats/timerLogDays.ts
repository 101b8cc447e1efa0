import type { ReadTimerLogModel } from "../books/ReadTimerLogModel";
import type { DateRange } from "./dateRanges";
import { readingDayRange } from "./readingDays";

/** How timed sessions spread over reading days. */

export function timerLogEnd(log: ReadTimerLogModel): number {
  return log.readStartedAt + log.elapsedSec * 1000;
}

/** Whether a moment of the session lies within a range. */
export function isDuring(log: ReadTimerLogModel, { start, end }: DateRange): boolean {
  return log.readStartedAt <= end.getTime() && timerLogEnd(log) >= start.getTime();
}

/** The whole seconds of a session that lie within the reading day of a time. */
export function secondsInDay(log: ReadTimerLogModel, day: Date | number): number {
  const { start, end } = readingDayRange(day);
  const from = Math.max(start.getTime(), log.readStartedAt);
  const to = Math.min(end.getTime(), timerLogEnd(log));
  return Math.max(0, Math.trunc((to - from) / 1000));
}

/** The same as a share of the session, from 0 to 1. */
export function shareOfDay(log: ReadTimerLogModel, day: Date | number): number {
  return log.elapsedSec > 0 ? secondsInDay(log, day) / log.elapsedSec : 0;
}
