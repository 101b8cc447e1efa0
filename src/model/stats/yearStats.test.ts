import { expect, test } from "vitest";
import { BookModel } from "../books/BookModel";
import { PurchaseModel } from "../books/PurchaseModel";
import { ReadRecordModel } from "../books/ReadRecordModel";
import { ReadTimerLogModel } from "../books/ReadTimerLogModel";
import { KeyedRecord } from "../KeyedRecord";
import { buildChartSlices } from "./chartSlices";
import { buildMonthlyBookCountBars, monthGroups } from "./months";
import { setDayStartHour } from "./readingDays";
import {
  authorStatCalculator,
  pageStatCalculator,
  pageTypeStatCalculator,
  timeStatCalculator,
} from "./sections";
import { groupReadsByStar, starRatingSummary } from "./starRatings";
import { purchaseBars, purchaseByPlace } from "./yearPurchases";
import { yearReadTime } from "./yearReadTime";

const entryOf = (title: string, read: Partial<ReadRecordModel>, book: Partial<BookModel> = {}) => ({
  book: new KeyedRecord(title, new BookModel(title, book)),
  read: new ReadRecordModel({ status: "DONE", ...read }),
  time: 0,
});

test("a chart names five parts, and adds up the rest", () => {
  const slices = (...values: number[]) =>
    buildChartSlices(values.map((value) => ({ value, label: `${value}` }))).map(({ label, valueText }) => [
      label,
      valueText,
    ]);
  expect(slices(9, 8, 7, 6, 5, 4, 3).slice(4)).toEqual([
    ["5", "5"],
    ["etc", "7"],
  ]);
  expect(slices(9, 8, 7, 6, 5, 0)).toHaveLength(5);
});

test("readings are compared by their length, where it is known", () => {
  const entries = [
    entryOf("a", { pageType: "PERCENT", totalPage: 100, realTotalPage: 300.4 }),
    entryOf("b", { pageType: "PAGE", realTotalPage: 300.9 }),
    entryOf("unknown", { pageType: "PAGE" }),
    entryOf("c", { pageType: "PAGE", realTotalPage: 500 }),
    entryOf("heard", { pageType: "TIME", totalPage: 7200 }),
  ];
  const pages = pageStatCalculator(entries);
  expect(pages.entries.map(({ book }) => book.key)).toEqual(["c", "a", "b"]);
  expect(pages.valueRows.map(({ value }) => value)).toEqual(["1,101", "367", "500", "301"]);
  expect(timeStatCalculator(entries).entries.map(({ book }) => book.key)).toEqual(["heard"]);
  expect(pageStatCalculator([]).valueRows.map(({ value }) => value)).toEqual(["0", "0", "0", "0"]);
});

test("a book counts for each of its authors, as often as it was read", () => {
  const authors = ["A", "B"];
  const entries = [
    entryOf("x", { nth: 1 }, { authors }),
    entryOf("x", { nth: 2 }, { authors }),
    entryOf("y", {}, { authors: ["B"] }),
  ];
  const section = authorStatCalculator(entries);
  expect(section.groups.map(({ label, entries }) => [label, entries.length])).toEqual([
    ["B", 3],
    ["A", 2],
  ]);
  expect(section.valueRows.map(({ value }) => value)).toEqual(["2", "B"]);
  expect(authorStatCalculator([]).valueRows.map(({ value }) => value)).toEqual(["0", "-"]);
  expect(pageTypeStatCalculator([]).groups).toHaveLength(4);
});

test("of ratings that were given equally often, the lower one stands for all", () => {
  const rated = (...stars: number[]) =>
    starRatingSummary(groupReadsByStar(stars.map((star) => entryOf("", { star }))));
  expect(rated(4.5, 4.5, 3)).toEqual({ sum: 12, highest: 4.5, lowest: 3, mostUsed: 4.5 });
  expect(rated(4, 2, 0, 0, 0)).toEqual({ sum: 6, highest: 4, lowest: 2, mostUsed: 2 });
  expect(rated()).toEqual({ sum: 0, highest: null, lowest: null, mostUsed: null });
});

test("a month counts the books that are listed below it, also one that ended in the night after it", () => {
  setDayStartHour(4);
  const ends = [new Date(2024, 0, 20), new Date(2024, 1, 1, 2), new Date(2024, 1, 10)];
  const entries = ends.map((end) => entryOf(String(end), { start: 1, end: end.getTime() }));
  const bars = buildMonthlyBookCountBars(entries);
  const listed = monthGroups(bars, entries, 2024).map(({ month, entries }) => [month.value, entries.length]);
  setDayStartHour(0);
  expect(bars.slice(0, 2).map(({ value }) => value)).toEqual([1, 2]);
  expect(listed).toEqual([
    [2, 2],
    [1, 1],
  ]);
});

test("prices in two currencies are compared, but never added up in words", () => {
  const bought = (price: number, currencyCode: string, from: string, month = 3) => ({
    book: entryOf(from, {}).book,
    purchase: new PurchaseModel({
      price,
      currencyCode,
      from,
      purchasedAt: new Date(2024, month - 1, 5).getTime(),
    }),
  });
  const entries = [bought(10, "EUR", "a"), bought(5, "USD", "a"), bought(20, "EUR", "b", 4)];
  const bars = purchaseBars(entries);
  expect(bars[2]).toMatchObject({ value: 15, valueText: "€10.00 + $5.00" });
  expect(bars[0]).toMatchObject({ value: 0, valueText: "-" });
  expect(purchaseByPlace(entries).groups.map(({ label }) => label)).toEqual(["b", "a"]);
});

test("reading time is that of sessions saved in the year, whichever reading they belong to", () => {
  const log = (minutes: number, ...date: [number, number, number]) =>
    new ReadTimerLogModel({ createdAt: new Date(...date).getTime(), elapsedSec: minutes * 60 });
  const bookOf = (key: string, ...reads: Partial<ReadRecordModel>[]) =>
    new KeyedRecord(
      key,
      new BookModel(key, { reads: reads.map((read, nth) => new ReadRecordModel({ nth: nth + 1, ...read })) }),
    );
  const books = [
    bookOf(
      "a",
      { start: 5, end: 50, readTimerList: [log(60, 2023, 11, 31), log(30, 2024, 0, 1)] },
      { start: 60, end: 90, readTimerList: [log(30, 2024, 1, 1)] },
    ),
    bookOf("b", { start: 7, end: 95, readTimerList: [log(60, 2024, 1, 2)] }),
    bookOf("untimed", { start: 7, end: 99 }),
  ];
  const time = yearReadTime(books, 2024, new Date(2026, 5, 1));
  expect(
    time.books.map(({ book, seconds, firstStart, lastEnd }) => [book.key, seconds, firstStart, lastEnd]),
  ).toEqual([
    ["b", 3600, 7, 95],
    ["a", 3600, 5, 90],
  ]);
  expect([time.totalSeconds, time.averageByMonth, time.averagePerBook]).toEqual([7200, 600, 3600]);
  // Of equal ones the later in the list stands for both.
  expect([time.longest!.book.key, time.shortest!.book.key]).toEqual(["a", "a"]);
  // On New Year's Day no day is over.
  expect(yearReadTime([], 2024, new Date(2024, 0, 1, 9)).averageByDay).toBe(0);
});
