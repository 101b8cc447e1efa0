/*
 * Checks daily and weekly streaks, first with dates picked by hand and then against a simple count
 * over many generated calendars. Days are given as keys, the way they are stored in a set, and the
 * present is passed in so that results don't depend on the real clock. The day starts at 4:00 in
 * all tests, so times shortly after midnight still belong to the date before.
 */
import { beforeEach, expect, test } from "vitest";
import { formatDayKey, readingDayStart, setDayStartHour } from "./readingDays";
import { currentStreak, isDayInStreak, longestStreak, NO_STREAK, type StreakRule } from "./streaks";
import { daysOfWeek, type ReadDays, weekStartOf } from "./weeks";

// Clocks go forward on 31 March 2024.
process.env.TZ = "Europe/Berlin";

const daily: StreakRule = { streakType: "daily", calendarDayOrder: "mondayFirst", weeklyStreakMinDays: 3 };
const weekly: StreakRule = { ...daily, streakType: "weekly" };
const read = (...days: string[]): ReadDays => new Set(days);
const now = (text: string) => new Date(text);
/**
 * Turns a streak into its count and two day keys, which read better in a failed test than
 * milliseconds. The 0 of an absent streak isn't written as a date.
 */
const told = ({ count, first, last }: typeof NO_STREAK) => [
  count,
  ...[first, last].map((day) => (day ? formatDayKey(readingDayStart(day)) : "")),
];

beforeEach(() => setDayStartHour(4));

test("a daily streak stands until a whole day has passed without reading", () => {
  const days = read("2024-03-29", "2024-03-30", "2024-03-31");
  const expected = [3, "2024-03-29", "2024-03-31"];
  expect(told(currentStreak(days, daily, now("2024-03-31T20:00")))).toEqual(expected);
  // At 3:59 it is still the reading day of 1 April, and only that day lacks reading so far. One
  // minute later 1 April is over and the streak with it.
  expect(told(currentStreak(days, daily, now("2024-04-02T03:59")))).toEqual(expected);
  expect(currentStreak(days, daily, now("2024-04-02T04:00"))).toEqual(NO_STREAK);
  // A clock that was ahead has left a day in the future.
  expect(currentStreak(read("2024-04-09"), daily, now("2024-04-02T12:00"))).toEqual(NO_STREAK);
});

test("a weekly streak counts this week once it has enough days", () => {
  const days = ["2024-03-25", "2024-03-27", "2024-03-31", "2024-04-01", "2024-04-02", "2024-04-07"];
  const present = now("2024-04-10T12:00");
  const before = read(...days, "2024-04-08", "2024-04-09");
  // The week from 8 April has two of the three days it needs, so the count starts from the week
  // before.
  expect(told(currentStreak(before, weekly, present))).toEqual([2, "2024-03-25", "2024-04-07"]);
  const after = read(...before, "2024-04-10");
  // The third day makes this week count. The streak then ends on its Sunday, 14 April, although
  // that is still to come.
  expect(told(currentStreak(after, weekly, present))).toEqual([3, "2024-03-25", "2024-04-14"]);
  expect(currentStreak(after, { ...weekly, weeklyStreakMinDays: 4 }, present)).toEqual(NO_STREAK);
});

test("of two longest streaks the later one is shown", () => {
  const days = read("2024-03-01", "2024-03-02", "2024-05-30", "2024-05-31", "2024-06-09");
  // The search goes from the latest day back and replaces a streak only by a longer one, so the
  // two days in March don't displace those in May.
  expect(told(longestStreak(days, daily))).toEqual([2, "2024-05-30", "2024-05-31"]);
  expect(longestStreak(read(), daily)).toEqual(NO_STREAK);
  const streak = longestStreak(days, daily);
  const isIn = (text: string) => isDayInStreak(streak, now(text));
  // The last day, 31 May, lasts until 3:59 on 1 June.
  expect([isIn("2024-05-30T03:59"), isIn("2024-05-30T04:00"), isIn("2024-06-01T03:59")]).toEqual([
    false,
    true,
    true,
  ]);
});

test("a week begins on the chosen day, and before the day begins it is still the last one", () => {
  const start = (time: string, order: "mondayFirst" | "sundayFirst") =>
    formatDayKey(weekStartOf(now(time), order));
  // 2:00 on Monday still belongs to Sunday, 31 March. That is the last day of one week or the
  // first of the next, depending on the order.
  expect(start("2024-04-01T02:00", "mondayFirst")).toBe("2024-03-25");
  expect(start("2024-04-01T04:00", "mondayFirst")).toBe("2024-04-01");
  expect(start("2024-04-01T02:00", "sundayFirst")).toBe("2024-03-31");
  // This week holds the change of the clocks on its Sunday, and even so each day has to start at
  // 4:00 local time.
  expect(daysOfWeek(now("2024-03-30T12:00"), "mondayFirst").map((day) => day.getHours())).toEqual(
    Array(7).fill(4),
  );
});

/** Streaks as a reader would count them on a paper calendar. */
function countByHand(isRead: boolean[], today: number): { current: number; longest: number } {
  // Writes the days as a text with "x" for a read one. One space may follow the current run, as
  // today can still be unread: "xx " gives 2, but with two spaces it gives 0.
  const text = isRead.map((read) => (read ? "x" : " ")).join("");
  const upToToday = text.slice(0, today + 1);
  return {
    current: (/(x*) ?$/.exec(upToToday) ?? ["", ""])[1]!.length,
    longest: Math.max(...text.split(" ").map((run) => run.length)),
  };
}

test("streaks agree with a count by hand, over changed clocks and years", () => {
  // A fixed seed gives the same calendars each time, so a failure can be repeated. The products
  // stay small enough to be exact as numbers.
  let seed = 7;
  const chance = () => {
    seed = (seed * 48_271) % 2_147_483_647;
    return seed / 2_147_483_647;
  };
  for (let run = 0; run < 60; run++) {
    const isRead = Array.from({ length: 220 }, () => chance() < 0.85);
    // Noon is after the start hour, so the date is also that of the reading day. The first month
    // moves from October back to March 2023; from 1 October, 220 days reach 7 May 2024, across New
    // Year and both changes of the clocks.
    const dateOf = (index: number) => new Date(2023, 9 - (run % 8), 1 + index, 12);
    const days = read(...isRead.flatMap((one, index) => (one ? [formatDayKey(dateOf(index))] : [])));
    // 219 is the last index, so the last day generated is taken as today.
    const byHand = countByHand(isRead, 219);
    expect(currentStreak(days, daily, dateOf(219)).count).toBe(byHand.current);
    expect(longestStreak(days, daily).count).toBe(byHand.longest);
  }
});
