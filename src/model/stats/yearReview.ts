import { dateFormatWithoutYear, formatUserDate } from "@/text/dates";
import type { BookEntry } from "../books/BookEntry";
import { BOOK_TYPES } from "../books/BookType";
import { formatPriceTotalsByCurrency } from "../books/purchaseTotals";
import { readingSpeedPerMinute } from "../books/readingSpeed";
import { greatestBy, smallestBy } from "../greatestBy";
import type { SettingsModel } from "../settings/SettingsModel";
import type { StreakType } from "../settings/settingsOptions";
import type { BookReadEntry } from "./bookEntries";
import type { ChartSlice } from "./chartSlices";
import { countByField, type ValueCount } from "./countByField";
import { progressToPages } from "./dayProgress";
import { buildMonthlyBookCountBars, type MonthlyItem, mostReadMonth } from "./months";
import { isToHear, isToRead, sumOf, timedSeconds } from "./readingTallies";
import {
  authorStatCalculator,
  bookTypeStatCalculator,
  publisherStatCalculator,
  type StatCalculator,
} from "./sections";
import { longestStreak } from "./streaks";
import type { ReadDays } from "./weeks";
import { doneReadsIn, purchasesIn, rentalsIn } from "./yearEntries";
import { mostFrequentLender, topSpentBook } from "./yearPicks";
import { yearReadTime } from "./yearReadTime";

/** What the cards of a year in review tell, each kind with its figures. */
interface YearlyStatRows {
  title: { year: number };
  /** A goal of 0 is none. */
  book_count: { count: number; goal: number; year: number };
  total_page: { pages: number };
  book_with_max_pages: { book: BookEntry };
  total_time: { seconds: number };
  book_with_max_time: { book: BookEntry; seconds: number };
  total_audio_book_time: { seconds: number };
  audio_book_with_max_time: { book: BookEntry; seconds: number };
  month_with_most_books: { month: MonthlyItem; bars: readonly MonthlyItem[] };
  most_read_book_type: ValueCount & { slices: ChartSlice[] };
  most_read_author: ValueCount & { slices: ChartSlice[] };
  most_read_publisher: ValueCount & { slices: ChartSlice[] };
  total_purchase_price: { price: string };
  book_with_max_price: { book: BookEntry; price: string };
  rental_count: { count: number; lender: string };
  /** In pages a minute. */
  book_with_max_speed: { book: BookEntry; speed: number };
  book_with_min_speed: { book: BookEntry; speed: number };
  best_streak: { count: number; type: StreakType; firstDay: string; lastDay: string };
  total_read_days: { year: number; days: ReadDays };
}

export type YearlyStatKind = keyof YearlyStatRows;
export type YearlyStatRowOf<Kind extends YearlyStatKind> = { kind: Kind } & YearlyStatRows[Kind];
export type YearlyStatRow = { [Kind in YearlyStatKind]: YearlyStatRowOf<Kind> }[YearlyStatKind];

interface YearData {
  year: number;
  /** Every book with a day in the year. */
  books: readonly BookEntry[];
  /** How many books the reader wanted to finish; 0 without a goal. */
  goal: number;
  /** The days of the year on which something was read. */
  readDays: ReadDays;
  settings: SettingsModel;
}

/** A year without a finished book has no review. What it has no figures for is left out. */
export function yearReview(data: YearData): YearlyStatRow[] {
  const { year, books, goal } = data;
  const finished = doneReadsIn(books, year);
  if (finished.length === 0) return [];
  return [
    { kind: "title", year },
    { kind: "book_count", count: finished.length, goal, year },
    ...lengthRows(finished),
    ...timeRows(finished, books, year),
    monthRow(finished),
    ...favouriteRows(finished),
    ...moneyRows(books, year),
    ...speedRows(finished),
    ...dayRows(data),
  ];
}

const hasPages = ({ read }: BookReadEntry) => read.pageType !== "EPISODE";

function lengthRows(finished: readonly BookReadEntry[]): YearlyStatRow[] {
  const inPages = finished.filter(hasPages);
  const pages = sumOf(inPages, ({ read }) => read.realTotalPage);
  const thickest = greatestBy(inPages, ({ book }) => book.value.realTotalPage)?.book;
  const rows: YearlyStatRow[] = pages > 0 ? [{ kind: "total_page", pages }] : [];
  if (thickest && thickest.value.realTotalPage > 0)
    rows.push({ kind: "book_with_max_pages", book: thickest });
  return rows;
}

function timeRows(finished: readonly BookReadEntry[], books: readonly BookEntry[], year: number) {
  const rows: YearlyStatRow[] = [];
  const { totalSeconds } = yearReadTime(books, year);
  if (totalSeconds > 0) rows.push({ kind: "total_time", seconds: totalSeconds });
  const longest = greatestBy(finished, ({ read }) => timedSeconds(read))!;
  const seconds = timedSeconds(longest.read);
  if (seconds > 0) rows.push({ kind: "book_with_max_time", book: longest.book, seconds });

  const heard = finished.filter(isToHear);
  const lengthOf = ({ read }: BookReadEntry) => read.totalPage;
  const longestHeard = greatestBy(heard, lengthOf);
  if (longestHeard && lengthOf(longestHeard) > 0) {
    rows.push({ kind: "total_audio_book_time", seconds: sumOf(heard, lengthOf) });
    const { book, read } = longestHeard;
    rows.push({ kind: "audio_book_with_max_time", book, seconds: Math.trunc(read.totalPage) });
  }
  return rows;
}

function monthRow(finished: readonly BookReadEntry[]): YearlyStatRow {
  const bars = buildMonthlyBookCountBars(finished);
  return { kind: "month_with_most_books", month: mostReadMonth(bars)!, bars };
}

function favouriteRows(finished: readonly BookReadEntry[]): YearlyStatRow[] {
  const slicesOf = (calculate: StatCalculator) => calculate(finished).chartSlices;
  const rows: YearlyStatRow[] = [];
  // With a single kind of books there is nothing to compare.
  const [type, otherType] = countByField("book_type", finished, BOOK_TYPES);
  if (type && otherType && otherType.count > 0) {
    rows.push({ kind: "most_read_book_type", ...type, slices: slicesOf(bookTypeStatCalculator) });
  }
  const [author] = countByField("authors", finished);
  if (author) rows.push({ kind: "most_read_author", ...author, slices: slicesOf(authorStatCalculator) });
  const [publisher] = countByField("publisher", finished);
  if (publisher) {
    rows.push({ kind: "most_read_publisher", ...publisher, slices: slicesOf(publisherStatCalculator) });
  }
  return rows;
}

function moneyRows(books: readonly BookEntry[], year: number): YearlyStatRow[] {
  const rows: YearlyStatRow[] = [];
  const purchases = purchasesIn(books, year);
  const price = formatPriceTotalsByCurrency(purchases.map(({ purchase }) => purchase));
  if (price) rows.push({ kind: "total_purchase_price", price });
  const dearest = topSpentBook(purchases);
  if (dearest) {
    const spent = formatPriceTotalsByCurrency(dearest.purchases);
    // What cost nothing is no book to be proud of.
    if (spent) rows.push({ kind: "book_with_max_price", book: dearest.book, price: spent });
  }
  const rentals = rentalsIn(books, year);
  const lender = mostFrequentLender(rentals);
  if (lender) rows.push({ kind: "rental_count", count: rentals.length, lender });
  return rows;
}

/** Percent and pages are compared as pages; readings in episodes, or whose pages can't be known, take no part. */
function speedRows(finished: readonly BookReadEntry[]): YearlyStatRow[] {
  const timed = finished
    .filter((entry) => isToRead(entry) && hasPages(entry))
    .map(({ book, read }) => ({ book, speed: progressToPages(read, readingSpeedPerMinute(read)) }))
    .filter(({ speed }) => speed > 0);
  const speedOf = ({ speed }: { speed: number }) => speed;
  const [fastest, slowest] = [greatestBy(timed, speedOf), smallestBy(timed, speedOf)];
  const rows: YearlyStatRow[] = [];
  if (fastest) rows.push({ kind: "book_with_max_speed", ...fastest });
  if (slowest && slowest !== fastest) rows.push({ kind: "book_with_min_speed", ...slowest });
  return rows;
}

function dayRows({ year, readDays, settings }: YearData): YearlyStatRow[] {
  const { count, first, last } = longestStreak(readDays, settings);
  const pattern = dateFormatWithoutYear(settings.dateFormat) ?? settings.dateFormat;
  const [firstDay, lastDay] = [formatUserDate(first, pattern), formatUserDate(last, pattern)];
  const rows: YearlyStatRow[] = [];
  if (count > 0) rows.push({ kind: "best_streak", count, type: settings.streakType, firstDay, lastDay });
  if (readDays.size > 0) rows.push({ kind: "total_read_days", year, days: readDays });
  return rows;
}
