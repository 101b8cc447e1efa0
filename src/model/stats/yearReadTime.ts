import { formatReadTime } from "@/text/durations";
import type { BookEntry } from "../books/BookEntry";
import { dayNumber } from "../calendarDays";
import { greatestBy, smallestBy } from "../greatestBy";
import { type MonthlyItem, monthBars } from "./months";
import { monthlyReadTime, sumOf } from "./readingTallies";

/** The timed hours of a book in one year. */
export interface BookReadTimeEntry {
  book: BookEntry;
  seconds: number;
  /** Of the readings with such hours: the earliest start and the latest end; 0 when there is none. */
  firstStart: number;
  lastEnd: number;
}

export interface YearReadTime {
  bars: MonthlyItem[];
  totalSeconds: number;
  averageByMonth: number;
  averageByDay: number;
  averagePerBook: number;
  /** The last read first. */
  books: BookReadTimeEntry[];
  longest: BookReadTimeEntry | null;
  shortest: BookReadTimeEntry | null;
}

export function yearReadTime(books: readonly BookEntry[], year: number, now = new Date()): YearReadTime {
  const entries = books.flatMap((book) => entryOf(book, year) ?? []);
  entries.sort((a, b) => (b.lastEnd || now.getTime()) - (a.lastEnd || now.getTime()));
  const reads = books.flatMap(({ value }) => value.reads);
  const bars = monthBars(monthlyReadTime(reads, year), formatReadTime);
  const totalSeconds = sumOf(bars, ({ value }) => value);
  const isPresent = year === now.getFullYear();
  // Today is not over yet, but on the first of January there is no other day.
  const days = isPresent ? Math.max(dayNumber(now) - dayNumber(new Date(year, 0, 1)), 1) : 365;
  const ofSeconds = ({ seconds }: BookReadTimeEntry) => seconds;
  return {
    bars,
    totalSeconds,
    averageByMonth: totalSeconds / (isPresent ? now.getMonth() + 1 : 12),
    averageByDay: totalSeconds / days,
    averagePerBook: entries.length > 0 ? totalSeconds / entries.length : 0,
    books: entries,
    longest: greatestBy(entries, ofSeconds),
    shortest: smallestBy(entries, ofSeconds),
  };
}

function entryOf(book: BookEntry, year: number): BookReadTimeEntry | null {
  const reads = book.value.reads
    .map((read) => ({ read, seconds: sumOf(monthlyReadTime([read], year), (month) => month) }))
    .filter(({ seconds }) => seconds > 0);
  if (reads.length === 0) return null;
  const starts = reads.map(({ read }) => read.start).filter((start) => start > 0);
  return {
    book,
    seconds: sumOf(reads, ({ seconds }) => seconds),
    firstStart: starts.length > 0 ? Math.min(...starts) : 0,
    lastEnd: Math.max(...reads.map(({ read }) => read.end)),
  };
}
