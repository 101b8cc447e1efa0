/*
 * Checks which books the calendar puts on which days, what note goes with which reading, and how a
 * month is cut into weeks. Books are built in memory and filled into a month, and `shown` reduces
 * the result to texts such as "3 a b", leaving out days without a book. An expectation therefore
 * also proves that the days it doesn't name are empty.
 */
import { afterEach, expect, test } from "vitest";
import { BookModel } from "../books/BookModel";
import { PageLogModel } from "../books/PageLogModel";
import { ReadPauseModel } from "../books/ReadPauseModel";
import { ReadRecordModel } from "../books/ReadRecordModel";
import { KeyedRecord } from "../KeyedRecord";
import { SettingsModel } from "../settings/SettingsModel";
import { fillMonth, readingNearest, weeksOfMonth } from "./bookCalendar";
import { setDayStartHour } from "./readingDays";

// The start hour outlives the test that sets it, so without this the 4 o'clock of the first test
// would still hold in the later ones.
afterEach(() => setDayStartHour(0));

const may = new Date(2024, 4, 1);
/**
 * Months count from 1 here, unlike in Date, so at(20, 12, 4) is noon on 20 April, local time.
 */
const at = (day: number, hour = 12, month = 5) => new Date(2024, month - 1, day, hour).getTime();
const bookOf = (key: string, ...reads: ReadRecordModel[]) =>
  new KeyedRecord(key, new BookModel(key, { reads }));

/** "1 a b": the day with its books. */
function shown(
  month: Date,
  books: ReturnType<typeof bookOf>[],
  changes = {},
  notes = [] as never[],
): string[] {
  const rule = Object.assign(SettingsModel.defaults(), changes);
  return fillMonth({ month, books, notes, rule })
    .filter(({ entries }) => entries.length > 0)
    .map(({ date, entries }) => [date.getDate(), ...entries.map(({ book }) => book.key)].join(" "));
}

test("a book that was finished after midnight stands on the day before, also at the end of a month", () => {
  setDayStartHour(4);
  // With days that begin at 4, an end at 2 o'clock on 1 May belongs to the reading day of 30
  // April.
  const book = bookOf("a", new ReadRecordModel({ status: "DONE", start: at(20, 12, 4), end: at(1, 2) }));
  expect(shown(may, [book], { calendarWhenToShow: "endDate" })).toEqual([]);
  expect(shown(new Date(2024, 3), [book], { calendarWhenToShow: "endDate" })).toEqual(["30 a"]);
});

test("a paused book is away from the day after its pause began to the day on which it went on", () => {
  // An end of 0 is a pause that was never ended. It lasts until the next one begins: with pauses
  // from 3 and from 14 to 16, the book is back for 14 alone, then from 16.
  const pauses = (...list: [start: number, end: number][]) =>
    list.map(([start, end]) => new ReadPauseModel({ start, end }));
  const read = (readPauseList: ReadPauseModel[]) =>
    bookOf("a", new ReadRecordModel({ status: "DONE", start: at(28, 12, 4), end: at(17), readPauseList }));
  const days = (book: ReturnType<typeof bookOf>) =>
    shown(may, [book], { calendarWhenToShow: "startToEndDate" }).map((text) => Number.parseInt(text, 10));
  // The reading began in April, so its first span is cut to 1 to 3 May; the second runs from 15 to
  // its end on 17.
  expect(days(read(pauses([at(3), at(15)])))).toEqual([1, 2, 3, 15, 16, 17]);
  // After an open last pause no span follows, although the reading has an end on 17.
  expect(days(read(pauses([at(3), 0])))).toEqual([1, 2, 3]);
  // Of two pauses, the first one was never ended.
  expect(days(read(pauses([at(3), 0], [at(14), at(16)])))).toEqual([1, 2, 3, 14, 16, 17]);
  // Long over.
  expect(
    days(bookOf("a", new ReadRecordModel({ status: "DONE", start: at(2, 1, 1), end: at(9, 1, 1) }))),
  ).toEqual([]);
});

test("of what was done on a day, the reader chooses what counts; each book stands there once", () => {
  const pageLogList = [
    new PageLogModel({ createdAt: at(3, 9), page: 9 }),
    new PageLogModel({ createdAt: at(3, 22), page: 20 }),
  ];
  const a = bookOf("a", new ReadRecordModel({ status: "READING", start: at(3, 8), pageLogList }));
  const b = bookOf("b", new ReadRecordModel({ status: "READING", start: at(3, 7) }));
  // Only the two fields that the calendar reads are given, hence the cast.
  const notes = [
    { bid: "b", createdAt: at(3, 20) },
    { bid: "b", createdAt: at(9) },
  ] as never[];
  // b began at 7, before a, yet stands after it: notes are placed first and the first time placed
  // for a day stays, here 20 o'clock.
  expect(shown(may, [a, b], {}, notes)).toEqual(["3 a b", "9 b"]);
  expect(shown(may, [a, b], { calendarWhenToShowLoggedDetail: ["page"] }, notes)).toEqual(["3 a"]);
});

test("a note belongs to the reading under way, unless another one is nearer", () => {
  const [first, second] = [
    new ReadRecordModel({ nth: 1, start: 100, end: 200, status: "DONE" }),
    new ReadRecordModel({ nth: 2, start: 300, end: 400, status: "DONE" }),
  ];
  const nthAt = (time: number) => readingNearest(new BookModel("", { reads: [first, second] }), time)?.nth;
  // 240 lies 40 after the first reading and 60 before the second, so it goes to the first; 260 is
  // the reverse.
  expect([150, 240, 260, 350, 500].map(nthAt)).toEqual([1, 1, 2, 2, 2]);
});

test("weeks begin as the reader wants", () => {
  // September 2024 begins on a Sunday.
  const days = fillMonth({ month: new Date(2024, 8), books: [], rule: SettingsModel.defaults() });
  // An empty place becomes 0, which no day of a month can be.
  const firstWeek = (order: "mondayFirst" | "sundayFirst") =>
    weeksOfMonth(days, order)[0]!.map((day) => day?.date.getDate() ?? 0);
  expect(firstWeek("mondayFirst")).toEqual([0, 0, 0, 0, 0, 0, 1]);
  expect(firstWeek("sundayFirst")).toEqual([1, 2, 3, 4, 5, 6, 7]);
  // Six empty places and 30 days make 36, one more than five weeks hold.
  expect(weeksOfMonth(days, "mondayFirst")).toHaveLength(6);
});
