import type { BookEntry } from "../books/BookEntry";
import type { BookModel } from "../books/BookModel";
import type { ReadRecordModel } from "../books/ReadRecordModel";
import { isEnded } from "../books/ReadStatus";
import { endOrNowMillis, isDoneIn } from "../books/readingPeriods";
import { greatestBy, smallestBy } from "../greatestBy";
import type { NoteModel } from "../notes/NoteModel";
import type { SettingsModel } from "../settings/SettingsModel";
import type { CalendarDayOrder } from "../settings/settingsOptions";
import type { BookReadEntry } from "./bookEntries";
import {
  currentDayStartHour,
  isSameReadingDay,
  readingDayEnd,
  readingDayKey,
  readingDaysBetween,
} from "./readingDays";

/** Which books stand on which day of a month. */

export interface BookCalendarDay {
  /** When the reading day begins. */
  date: Date;
  /** Each book once, the earliest first. */
  entries: readonly BookReadEntry[];
}

/** Seven places; those before the first day of the month and after its last are empty. */
export type BookCalendarWeek = readonly (BookCalendarDay | null)[];

/** What puts a book on a day. */
export type CalendarRule = Pick<SettingsModel, "calendarWhenToShow" | "calendarWhenToShowLoggedDetail">;

/** The starts of the reading days of the month that holds a date. */
export function daysOfMonth(month: Date): Date[] {
  const [year, index] = [month.getFullYear(), month.getMonth()];
  const last = new Date(year, index + 1, 0).getDate();
  return Array.from({ length: last }, (_, day) => new Date(year, index, day + 1, currentDayStartHour()));
}

interface MonthContent {
  month: Date;
  books: readonly BookEntry[];
  /** Needed only where days with notes count. */
  notes?: readonly Pick<NoteModel, "bid" | "createdAt">[];
  rule: CalendarRule;
}

/** Of what happened to a book on one day, the first thing named stands for it. */
export function fillMonth({ month, books, notes = [], rule }: MonthContent): BookCalendarDay[] {
  const dates = daysOfMonth(month);
  const days = new Map(dates.map((date) => [readingDayKey(date), new Map<string, BookReadEntry>()]));
  const place = (book: BookEntry, read: ReadRecordModel, time: number) => {
    const entries = days.get(readingDayKey(time));
    if (entries && !entries.has(book.key)) entries.set(book.key, { book, read, time });
  };

  for (const book of books) {
    if (rule.calendarWhenToShow === "endDate") {
      const done = (read: ReadRecordModel) => isDoneIn(read, month.getFullYear(), month.getMonth() + 1);
      for (const read of book.value.reads.filter(done)) place(book, read, read.end);
    } else if (rule.calendarWhenToShow === "startToEndDate") {
      for (const read of book.value.reads) {
        for (const day of activeDays(read, dates)) place(book, read, day.getTime());
      }
    } else {
      placeLogged(book, notes, rule, place);
    }
  }
  return dates.map((date) => ({
    date,
    entries: [...days.get(readingDayKey(date))!.values()].sort((a, b) => a.time - b.time),
  }));
}

function placeLogged(
  book: BookEntry,
  notes: NonNullable<MonthContent["notes"]>,
  { calendarWhenToShowLoggedDetail: kinds }: CalendarRule,
  place: (book: BookEntry, read: ReadRecordModel, time: number) => void,
): void {
  const { reads } = book.value;
  if (kinds.includes("note")) {
    for (const { bid, createdAt } of notes) {
      const read = bid === book.key && readingNearest(book.value, createdAt);
      if (read) place(book, read, createdAt);
    }
  }
  for (const read of reads) {
    const times = {
      start: [read.start],
      end: [read.end],
      page: read.pageLogList.map(({ createdAt }) => createdAt),
      timer: read.readTimerList.map(({ readStartedAt }) => readStartedAt),
    };
    for (const [kind, list] of Object.entries(times)) {
      if (!kinds.includes(kind as keyof typeof times)) continue;
      for (const time of list) if (time > 0) place(book, read, time);
    }
  }
}

/** The days of the given ones on which a reading was open and not paused. */
export function activeDays(read: ReadRecordModel, days: readonly Date[]): Date[] {
  if (read.start < 1 || (isEnded(read.status) && read.end < 1)) return [];
  const first = days[0]!.getTime();
  const last = readingDayEnd(days.at(-1)!).getTime();
  return activeSpans(read).flatMap(([from, to]) =>
    to < first || from > last ? [] : readingDaysBetween(Math.max(from, first), Math.min(to, last)),
  );
}

function activeSpans(read: ReadRecordModel): [from: number, to: number][] {
  const spans: [number, number][] = [];
  const end = Math.max(read.start, endOrNowMillis(read));
  const pauses = read.readPauseList.filter(({ start }) => start > 0).sort((a, b) => a.start - b.start);
  let from = read.start;
  for (const [index, pause] of pauses.entries()) {
    if (from <= pause.start) spans.push([from, Math.min(pause.start, end)]);
    // A pause that was never ended lasts until the next one begins, the last one for ever.
    const goesOn = pause.end || pauses[index + 1]?.start;
    if (!goesOn) return spans;
    from = Math.max(from, goesOn);
  }
  if (from <= end) spans.push([from, end]);
  return spans;
}

/** The reading that a note belongs to by its time: one that was under way, unless the nearest other one is nearer. */
export function readingNearest({ reads }: BookModel, time: number): ReadRecordModel | null {
  const margins = reads.map((read) => ({ read, margin: marginAt(read, time) }));
  const inside = smallestBy(
    margins.filter(({ margin }) => margin >= 0),
    ({ margin }) => margin,
  );
  const outside = greatestBy(margins.filter(({ margin }) => margin < 0).reverse(), ({ margin }) => margin);
  if (inside && outside) return -outside.margin < inside.margin ? outside.read : inside.read;
  return (inside ?? outside)?.read ?? null;
}

/** How far a time lies within a reading; below 0 when it lies outside. */
function marginAt({ start, end }: ReadRecordModel, time: number): number {
  return end < 1 ? time - start : Math.min(end - time, time - start);
}

export function weeksOfMonth(days: readonly BookCalendarDay[], order: CalendarDayOrder): BookCalendarWeek[] {
  const before = (days[0]!.date.getDay() + (order === "mondayFirst" ? 6 : 0)) % 7;
  const places = [...Array<null>(before).fill(null), ...days];
  return Array.from({ length: Math.ceil(places.length / 7) }, (_, week) =>
    Array.from({ length: 7 }, (_, day) => places[7 * week + day] ?? null),
  );
}

/** Whether a reading was finished or given up on a day. */
export function endedOnDay({ end, status }: ReadRecordModel, day: Date): boolean {
  return end > 0 && isEnded(status) && isSameReadingDay(end, day);
}
