/*
 * Checks how the weeks of a month and the runs of days in them are laid out, and which message a
 * streak gets. The start hour is shared state, so it is put back after each test.
 */
import { afterEach, expect, test } from "vitest";
import { parseDayKey, setDayStartHour } from "./readingDays";
import { buildStreakCalendar } from "./streakCalendar";
import { streakMessageKey } from "./streakMessage";

afterEach(() => setDayStartHour(0));

test("a month has whole weeks, in which read days that follow each other hang together", () => {
  setDayStartHour(4);
  const days = new Set(["2024-04-29", "2024-04-30", "2024-05-02", "2024-05-12", "2024-06-02"]);
  const streak = {
    count: 2,
    first: parseDayKey("2024-04-29")!.getTime(),
    last: parseDayKey("2024-04-30")!.getTime(),
  };
  // Midnight on 1 May still belongs to the reading day of 30 April, yet May is shown: the month is
  // taken from the date itself.
  const weeks = buildStreakCalendar(new Date(2024, 4, 1), "mondayFirst", days, [streak]);
  expect(weeks.map((week) => week.days.map(({ date }) => date.getDate()).join(" "))).toEqual([
    "29 30 1 2 3 4 5",
    "6 7 8 9 10 11 12",
    "13 14 15 16 17 18 19",
    "20 21 22 23 24 25 26",
    "27 28 29 30 31 1 2",
  ]);
  // 1 May wasn't read, so 2 May at place 3 begins a new run. It lies outside the streak and is
  // missing from the streak runs.
  expect(weeks[0]!.readRuns).toEqual([
    { start: 0, end: 1 },
    { start: 3, end: 3 },
  ]);
  expect(weeks[0]!.streakRuns).toEqual([{ start: 0, end: 1 }]);
  expect(weeks[4]!.readRuns).toEqual([{ start: 6, end: 6 }]);
  const fromSunday = buildStreakCalendar(new Date(2024, 8, 1), "sundayFirst", days, []);
  expect(fromSunday[0]!.days[0]!.date.getDate()).toBe(1);
});

test.each([
  [7, 0, "stable.1"],
  [6, 0, "early.6"],
  [37, 0, "advanced.8"],
  [2, 3, "early.5"],
  [0, 0, "early.8"],
])("a streak of %i, with %i days this week, has the words of %s", (count, days, message) => {
  // For 37 the stage begins at 30, and 7 % 24 + 1 gives 8. For 0 the remainder is -1, which wraps
  // round to 7 and gives 8.
  expect(streakMessageKey(count, days)).toBe(`streak.messages.${message}`);
});
