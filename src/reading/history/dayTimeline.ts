import type { BookEntry } from "@/model/books/BookEntry";
import {
  type TimelineEntry,
  timelineFinishEntry,
  timelinePauseEntries,
  timelineReadLogEntries,
  timelineStartEntry,
} from "./timelineEntries";

/**
 * What happened in the readings of many books on one reading day, in order of time. The start and the end of a reading
 * stand beside what else was logged of it on that day. Where there is nothing else, only the end is told.
 */
export function dayTimeline(books: readonly BookEntry[], day: Date): TimelineEntry[] {
  const readings = books.flatMap((book) => book.value.reads.map((reading) => ({ book, reading })));
  const entries = readings
    .flatMap(({ book, reading }): TimelineEntry[] => {
      const steps = [
        ...timelineReadLogEntries(book, reading, day),
        ...timelinePauseEntries(book, reading, day),
      ];
      const end = timelineFinishEntry(book, reading, day);
      return steps.length === 0 && end ? [end] : steps;
    })
    .sort((a, b) => a.time - b.time);
  for (const { book, reading } of readings) {
    const start = timelineStartEntry(book, reading, day);
    const end = timelineFinishEntry(book, reading, day);
    const first = entries.findIndex((entry) => entry.reading === reading);
    if (first < 0 || entries[first]!.kind === end?.kind) continue;
    const last = entries.findLastIndex((entry) => entry.reading === reading);
    if (end) entries.splice(last + 1, 0, end);
    if (start) entries.splice(first, 0, start);
  }
  return entries;
}
