/*
 * Checks how page logs and timed sessions become progress for each reading day, and how that
 * progress is turned into pages. Readings are built from logs with fixed times, then asked about
 * single days, mostly by a moment at noon so that a later start of the day doesn't change which
 * day is meant. The cases centre on sessions that cross the end of a day, logs out of order and
 * logs that share a minute.
 */
import { beforeEach, describe, expect, test } from "vitest";
import { BookModel } from "../books/BookModel";
import { PageLogModel } from "../books/PageLogModel";
import type { PageType } from "../books/PageType";
import { ReadRecordModel } from "../books/ReadRecordModel";
import { ReadTimerLogModel } from "../books/ReadTimerLogModel";
import { KeyedRecord } from "../KeyedRecord";
import { dailyBookStats } from "./dailyBookStats";
import { progressAtDayStart, progressGainOfDay, progressOnDate, progressToPages } from "./dayProgress";
import { setDayStartHour } from "./readingDays";
import { readLogEntries } from "./readLogEntries";
import { secondsInDay } from "./timerLogDays";

// Times without an offset are read as local, and the cases about clock changes hold only in a zone
// that changes on those nights.
process.env.TZ = "Europe/Berlin";

const at = (text: string) => new Date(text).getTime();
const pageLog = (time: string, page: number) => new PageLogModel({ createdAt: at(time), page });
/**
 * Given by its end: a session of 3600 seconds that ends at 00:30 began at 23:30.
 */
const session = (end: string, elapsedSec: number) =>
  new ReadTimerLogModel({ createdAt: at(end), elapsedSec });

beforeEach(() => setDayStartHour(0));

describe("a session over the end of a day", () => {
  const read = new ReadRecordModel({
    pageLogList: [pageLog("2024-05-01T20:00", 40), pageLog("2024-05-03T00:30", 100)],
    readTimerList: [session("2024-05-03T00:30", 3600)],
  });

  const days = [1, 2, 3, 4].map((date) => at(`2024-05-0${date}T12:00`));
  const gains = () => days.map((day) => progressGainOfDay(read, day));

  test("counts for each day by its share of the seconds", () => {
    // The day ends at its last millisecond, so the half hour before midnight comes to 1799 whole
    // seconds.
    expect(days.map((day) => secondsInDay(read.readTimerList[0]!, day))).toEqual([0, 1799, 1800, 0]);
    // On 2 May the session has covered 1799 of 3600 seconds of the way from 40 to 100, which is
    // 69.98 and is cut to 69. The 0 for 4 May means a day without any step, not a loss.
    expect(days.map((day) => progressOnDate(read, day))).toEqual([40, 69, 100, 0]);
    expect(days.map((day) => progressAtDayStart(read, day))).toEqual([0, 40, 69, 100]);
    // The shares 29 and 31 add up to the 60 pages of the session, so cutting the first loses
    // nothing.
    expect(gains()).toEqual([40, 29, 31, 0]);
  });

  test("belongs to one day when this begins later", () => {
    setDayStartHour(4);
    // From 23:30 to 00:30 is now within the reading day of 2 May, which gets all 60 pages.
    expect(gains()).toEqual([40, 60, 0, 0]);
  });

  test("counts the hours that really passed when the clocks change", () => {
    // The clock jumps from 2 to 3 that night, so three hours back from 03:30 is 23:30, not 00:30.
    // That leaves 2.5 hours, or 9000 seconds, after midnight.
    const night = session("2024-03-31T03:30", 3 * 3600);
    expect(secondsInDay(night, at("2024-03-30T12:00"))).toBe(1799);
    expect(secondsInDay(night, at("2024-03-31T12:00"))).toBe(9000);
  });

  test("counts for the days in its midst too", () => {
    const forgotten = session("2024-05-03T12:00", 48 * 3600);
    expect(secondsInDay(forgotten, at("2024-05-02T12:00"))).toBe(24 * 3600 - 1);
  });
});

test("a session that was entered later, for an earlier day, leaves the later days as they are", () => {
  const read = new ReadRecordModel({
    pageLogList: [
      pageLog("2024-05-03T20:00", 90),
      pageLog("2024-05-01T20:00", 30),
      pageLog("2024-05-06T20:00", 100),
    ],
  });
  // The latest time counts, not the last place in the list: going by the 30 that was added after
  // the 90, the gain would be 70.
  expect(progressGainOfDay(read, at("2024-05-06T12:00"))).toBe(10);
  expect(progressAtDayStart(read, at("2024-05-06T12:00"))).toBe(90);
  expect(progressOnDate(read, at("2024-05-05T12:00"))).toBe(0);
});

test("what was saved within one minute belongs together, but not an hour later at the same time of the clock", () => {
  // The clocks go back that night, so 02:30 comes twice, and the offsets tell the two apart. The
  // log of 20 is listed first but is the later one by an hour.
  const read = new ReadRecordModel({
    pageLogList: [
      pageLog("2024-10-27T02:30:50+01:00", 20),
      pageLog("2024-10-27T02:30:10+02:00", 10),
      pageLog("2024-10-27T02:30:20+02:00", 12),
    ],
    readTimerList: [session("2024-10-27T02:30:40+02:00", 60), session("2024-10-27T09:00", 60)],
  });
  expect(readLogEntries(read).map(({ pageLog, timerLog }) => [pageLog?.page, timerLog !== null])).toEqual([
    [12, false],
    [10, true],
    [20, false],
    [undefined, true],
  ]);
});

test("of several sessions in one minute, each keeps the position that was saved with it", () => {
  const read = new ReadRecordModel({
    pageLogList: [pageLog("2024-05-01T20:00:30", 50)],
    readTimerList: [session("2024-05-01T20:00:10", 600), session("2024-05-01T20:00:30", 1800)],
  });
  // The page log has the same second as the second session; the first one, 20 seconds earlier,
  // stays without a position.
  expect(readLogEntries(read).map(({ pageLog, timerLog }) => [pageLog?.page, timerLog?.elapsedSec])).toEqual([
    [undefined, 600],
    [50, 1800],
  ]);
});

// The columns are page type, total, printed pages, amount and result. A quarter of 400 pages is
// 100, and 3600 of 7200 is half of 300; a total or a printed count of 0 gives 0 where it would be
// needed.
test.each<[PageType, number, number, number, number]>([
  ["PAGE", 300, 300, 25, 25],
  ["EPISODE", 12, 0, 2, 2],
  ["PERCENT", 100, 400, 25, 100],
  ["PERCENT", 100, 0, 25, 0],
  ["TIME", 7200, 300, 3600, 150],
  ["TIME", 0, 300, 3600, 0],
  ["PAGE", 300, 300, -5, 0],
])(
  "%s of %i with %i printed pages: %i comes to %i pages",
  (pageType, totalPage, realTotalPage, amount, pages) => {
    expect(progressToPages(new ReadRecordModel({ pageType, totalPage, realTotalPage }), amount)).toBe(pages);
  },
);

test("the episodes of a day are those between the shown ones, also where pages were counted before", () => {
  const pageLogList = [0.8, 1.8, 3.6, 5.24, 6].map((page, day) => pageLog(`2024-05-0${day + 1}T20:00`, page));
  const read = new ReadRecordModel({ status: "READING", pageType: "EPISODE", totalPage: 12, pageLogList });
  read.start = at("2024-05-01T19:00");
  const book = new KeyedRecord("a", new BookModel("Tides", { reads: [read] }));
  const pages = pageLogList.map(
    (log) => dailyBookStats([book], new Date(log.createdAt), ["paperBook"])[0]!.pages,
  );
  // The whole positions are 0, 1, 3, 5 and 6, and their differences are counted. Cutting the raw
  // gain from 1.8 to 3.6 would give 1 instead of 2. The first day is still listed with 0 pages,
  // since its percentage is above 0.
  expect(pages).toEqual([0, 1, 2, 2, 1]);
});
