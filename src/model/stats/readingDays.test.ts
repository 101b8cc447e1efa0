/*
 * Checks how times are sorted into reading days when the day starts at different hours and the
 * clocks jump. The start hour is a variable shared by the whole module under test, so it goes back
 * to 0 before each test and a test that needs another one sets it first. Times without an offset
 * are local ones, which is why the zone is fixed and then proved before anything else runs.
 */
import { beforeAll, beforeEach, describe, expect, test } from "vitest";
import {
  formatDayKey,
  isSameReadingDay,
  parseDayKey,
  readingDayEnd,
  readingDayKey,
  readingDayStart,
  readingDaysBetween,
  setDayStartHour,
} from "./readingDays";

// Clocks go forward on 31 March 2024 at 2:00 and back on 27 October at 3:00.
process.env.TZ = "Europe/Berlin";

const HOUR = 3_600_000;
const at = (text: string) => new Date(text);

// Only one real hour lies between 1:00 and 3:00 on this date in Berlin. In a zone without that
// jump it would be two, and the cases about changed clocks would prove nothing.
beforeAll(() => expect(at("2024-03-31T03:00").getTime() - at("2024-03-31T01:00").getTime()).toBe(HOUR));
beforeEach(() => setDayStartHour(0));

describe("a reading day", () => {
  test.each([
    [0, "2024-03-10T00:00", "2024-03-10T00:00"],
    [0, "2024-03-09T23:59:59.999", "2024-03-09T00:00"],
    [4, "2024-03-10T03:59", "2024-03-09T04:00"],
    [4, "2024-03-10T04:00", "2024-03-10T04:00"],
    [4, "2024-03-01T02:00", "2024-02-29T04:00"],
    [4, "2024-01-01T02:00", "2023-12-31T04:00"],
    // The start hour is left out by the clocks, then it comes twice.
    [2, "2024-03-31T01:59", "2024-03-30T02:00"],
    [2, "2024-03-31T03:00", "2024-03-31T03:00"],
    [2, "2024-10-27T02:30+01:00", "2024-10-27T02:00+02:00"],
  ])("with start hour %i, %s belongs to the one from %s", (hour, time, start) => {
    setDayStartHour(hour);
    expect(readingDayStart(at(time))).toEqual(at(start));
    // The start of a day has to lie in that same day, or stepping from start to start would go
    // astray. With start hour 2 on 31 March the start becomes 3:00, which still isn't before the
    // start hour.
    expect(readingDayStart(readingDayStart(at(time)))).toEqual(at(start));
  });

  test("ends where the next one begins, also when it has 23 or 25 hours", () => {
    // The end is the last millisecond of the day, so 1 is added to get the full length.
    const lengthOf = (time: string) =>
      (readingDayEnd(at(time)).getTime() + 1 - readingDayStart(at(time)).getTime()) / HOUR;
    expect(lengthOf("2024-03-31T12:00")).toBe(23);
    expect(lengthOf("2024-10-27T12:00")).toBe(25);
    setDayStartHour(4);
    // From 4:00 on 30 March to 4:00 on 31 March the clocks jump at 2:00, so the short day is now
    // the one that began the date before.
    expect(lengthOf("2024-03-30T12:00")).toBe(23);
    expect(lengthOf("2024-03-31T12:00")).toBe(24);
  });

  test("is stepped by date over changes of the clocks", () => {
    setDayStartHour(3);
    expect(readingDayStart(at("2024-03-31T12:00"), { shift: -1 })).toEqual(at("2024-03-30T03:00"));
    // The day of 26 October lasts 25 hours here, so adding 24 hours to its start would stay within
    // it. 2:00 on the 29th is before the start hour 3, hence the list stops at the 28th.
    expect(readingDaysBetween(at("2024-10-26T12:00"), at("2024-10-29T02:00")).map(formatDayKey)).toEqual([
      "2024-10-26",
      "2024-10-27",
      "2024-10-28",
    ]);
  });

  test("holds the hours after midnight before the start hour", () => {
    setDayStartHour(4);
    expect(isSameReadingDay(at("2024-03-09T23:00"), at("2024-03-10T03:00"))).toBe(true);
    expect(isSameReadingDay(at("2024-03-10T03:00"), at("2024-03-10T05:00"))).toBe(false);
    expect(isSameReadingDay(null, at("2024-03-10T05:00"))).toBe(false);
  });
});

test("the key of a day leads back to it", () => {
  setDayStartHour(4);
  const key = readingDayKey(at("2024-01-06T01:00"));
  expect(key).toBe("2024-01-05");
  // The key holds no hour; the start hour that is set while parsing supplies the 4:00.
  expect(parseDayKey(key)).toEqual(at("2024-01-05T04:00"));
  expect(["2024-05", "2024-05-x7", ""].map(parseDayKey)).toEqual([null, null, null]);
});
