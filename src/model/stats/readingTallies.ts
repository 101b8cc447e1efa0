import type { ReadRecordModel } from "../books/ReadRecordModel";
import type { BookReadEntry } from "./bookEntries";
import { startOfYear } from "./dateRanges";

/** What the figures of a year add up, compare and leave out. */

export function sumOf<T>(list: readonly T[], amountOf: (one: T) => number): number {
  return list.reduce((sum, one) => sum + amountOf(one), 0);
}

export function timedSeconds({ readTimerList }: ReadRecordModel): number {
  return sumOf(readTimerList, ({ elapsedSec }) => elapsedSec);
}

/** The timed seconds of each month of a year, by when the sessions were saved. */
export function monthlyReadTime(reads: readonly ReadRecordModel[], year: number): number[] {
  const seconds = Array.from({ length: 12 }, () => 0);
  const [start, end] = [startOfYear(year).getTime(), startOfYear(year + 1).getTime()];
  for (const { readTimerList } of reads) {
    for (const { createdAt, elapsedSec } of readTimerList) {
      if (createdAt >= start && createdAt < end) seconds[new Date(createdAt).getMonth()]! += elapsedSec;
    }
  }
  return seconds;
}

export const isToRead = ({ read }: BookReadEntry) => read.bookType !== "audioBook";

export const isToHear = ({ read }: BookReadEntry) =>
  read.bookType === "audioBook" && read.pageType === "TIME";
