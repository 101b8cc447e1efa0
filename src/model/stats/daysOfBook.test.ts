/*
 * Checks which days a stored book is filed under, and as what kind. Raw stored maps go in, and
 * `daysOf` picks one kind and sorts its day keys, so the order in which they are found doesn't
 * matter. Days begin at 4 throughout, which makes times in the small hours tell reading days from
 * calendar dates.
 */
import { beforeEach, expect, test } from "vitest";
import { type BookDayKind, daysOfBook } from "./daysOfBook";
import { setDayStartHour } from "./readingDays";

process.env.TZ = "Europe/Berlin";

const at = (text: string) => new Date(text).getTime();
const daysOf = (kind: BookDayKind, book: object) =>
  daysOfBook(book)
    .filter((day) => day[0] === kind)
    .map((day) => day[1])
    .sort();

beforeEach(() => setDayStartHour(4));

test("a reading has the days of its start, its end and all that was logged", () => {
  const reading = {
    start: at("2024-05-01T20:00"),
    end: at("2024-05-06T02:00"),
    page_log_list: [{ created_at: at("2024-05-02T03:00"), page: 5 }],
    read_timer_list: [
      { read_started_at: at("2024-05-04T03:00"), created_at: at("2024-05-04T05:00"), elapsed_sec: 7200 },
    ],
  };
  // The log at 3 o'clock on 2 May falls on 1 May, and the session from 3 to 5 gives both 3 and 4
  // May. Crossing 4 o'clock also makes 4 May a touched day, but a read day is not listed again as
  // touched.
  const days = ["2024-05-01", "2024-05-03", "2024-05-04", "2024-05-05"];
  expect(daysOf("read", { reads: [reading] })).toEqual(days);
  expect(daysOf("touched", { reads: [reading] })).toEqual([]);
});

test("the middle of a long session and a pause are days of the book, but no read ones", () => {
  // 60 hours, from 20:00 on 1 May to 8:00 on 4 May.
  const session = { read_started_at: at("2024-05-01T20:00"), elapsed_sec: 2.5 * 86_400 };
  const reading = {
    read_timer_list: [{ ...session, created_at: at("2024-05-04T08:00") }],
    read_pause_list: [{ start: at("2024-05-01T12:00"), end: at("2024-05-09T12:00") }],
  };
  expect(daysOf("read", { reads: [reading] })).toEqual(["2024-05-01", "2024-05-04"]);
  // Of a pause, only the days of its start and end count, so 5 to 8 May are missing; its start
  // falls on a read day.
  expect(daysOf("touched", { reads: [reading] })).toEqual(["2024-05-02", "2024-05-03", "2024-05-09"]);
});

test.each([
  ["2024-03-01T01:30", "2024-03-01"],
  ["2024-01-01T01:30", "2023-12-31"],
])("a book finished at %s counts for %s", (end, day) => {
  const reads = [
    { status: "DONE", end: at(end) },
    { status: "GIVE_UP", end: at(end) },
    { status: "DONE", end: at(end) + 1 },
  ];
  // Two finished readings on one day stay two entries, and the one given up adds none.
  expect(daysOf("done", { reads })).toEqual([day, day]);
  // A purchase keeps its calendar date, even at 01:30.
  expect(daysOf("bought", { purchases: [{ purchased_at: at(end) }] })).toEqual([end.slice(0, 10)]);
});

test("whatever is stored, a book can be saved", () => {
  // Values that are no list, items that are no map, times that are no number and one beyond what a
  // Date can hold.
  const odd = [
    null,
    7,
    "x",
    [[]],
    [{ start: "soon", end: Number.NaN, read_timer_list: {} }],
    [{ end: 9e15 }],
  ];
  for (const reads of odd) expect(daysOfBook({ reads, purchases: reads, rentals: reads })).toEqual([]);
  const endless = { read_started_at: at("2024-05-01T20:00"), elapsed_sec: 9e9 };
  // The session would last some 285 years; the search for its days stops at 31, and the day of its
  // start makes 32.
  expect(daysOfBook({ reads: [{ read_timer_list: [endless] }] }).length).toBeLessThan(40);
});
