/*
 * Checks how readings are assigned to years and months when a reading day begins at 4:00 instead
 * of midnight. That hour is module state, so it is set before each test.
 */
import { beforeEach, expect, test } from "vitest";
import { yearOrMonthRange } from "../stats/dateRanges";
import { setDayStartHour } from "../stats/readingDays";
import { PageLogModel } from "./PageLogModel";
import { ReadRecordModel } from "./ReadRecordModel";
import { isDoneIn, touchesRange } from "./readingPeriods";

// Set before any date is parsed, as the texts carry no offset and are read as local time.
process.env.TZ = "Europe/Berlin";

const at = (text: string) => new Date(text).getTime();

beforeEach(() => setDayStartHour(4));

test("a book finished after midnight on New Year's Eve is one of the old year", () => {
  const read = new ReadRecordModel({
    status: "DONE",
    start: at("2023-12-30T12:00"),
    end: at("2024-01-01T02:00"),
  });
  // 2:00 on 1 January still belongs to the reading day of 31 December.
  expect([isDoneIn(read, 2023), isDoneIn(read, 2023, 12), isDoneIn(read, 2024)]).toEqual([true, true, false]);
  read.status = "GIVE_UP";
  expect(isDoneIn(read, 2023)).toBe(false);
});

test("a reading touches the months from its first day to its last, or to now", () => {
  const touched = (read: ReadRecordModel) =>
    [1, 2, 3, 4].filter((month) => touchesRange(read, yearOrMonthRange(2024, month)));
  const start = at("2024-02-10T12:00");
  expect(touched(new ReadRecordModel({ start, end: at("2024-03-01T12:00") }))).toEqual([2, 3]);
  // Without an end the reading lasts until now, which is past April 2024.
  expect(touched(new ReadRecordModel({ start }))).toEqual([2, 3, 4]);
  expect(touched(new ReadRecordModel({ end: start }))).toEqual([]);
  // With no start, the earliest log stands in for it, here 5 March.
  const pageLogList = [new PageLogModel({ createdAt: at("2024-03-05T12:00"), page: 7 })];
  expect(touched(new ReadRecordModel({ pageLogList }))).toEqual([3, 4]);
});
