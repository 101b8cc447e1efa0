import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { endOrNowMillis } from "@/model/books/readingPeriods";
import { greatestBy } from "@/model/greatestBy";
import { readingDayEnd, readingDayStart } from "@/model/stats/readingDays";

/** The reading during which a note was written, or the nearest one. */
export function readingOfNote(book: BookModel, writtenAt: number): ReadRecordModel | null {
  const { reads } = book;
  const covering = reads.findLast((read) => readingCoversTime(read, writtenAt));
  if (covering || reads.length === 0) return covering ?? null;
  const before = reads.filter((read) => read.start < writtenAt);
  if (writtenAt < reads[0]!.start) return reads[0]!;
  return greatestBy(before, (read) => read.start) ?? reads.at(-1)!;
}

/** Whole reading days count, from that of the start to that of the end, or to today's. */
function readingCoversTime(read: ReadRecordModel, time: number): boolean {
  if (time > readingDayEnd(endOrNowMillis(read)).getTime()) return false;
  return read.start < 1 || time >= readingDayStart(read.start).getTime();
}
