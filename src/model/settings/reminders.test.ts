/*
 * Checks the planned reminder dates across a clock change, and the numbers made from them across a
 * year's end.
 */
import { afterEach, expect, test, vi } from "vitest";
import { buildReminderDates, reminderId } from "./reminders";

afterEach(() => vi.unstubAllEnvs());

test("a reminder comes at its hour on each of the next days, also where a clock is changed", () => {
  vi.stubEnv("TZ", "Europe/Berlin");
  const now = new Date(2026, 2, 20, 9, 0);
  // Berlin's clocks go forward on 29 March 2026, within these twenty days.
  const late = buildReminderDates(new Date(2023, 0, 1, 22, 15), now);
  expect([late.length, late[0]!.getDate()]).toEqual([20, 20]);
  expect(new Set(late.map((date) => `${date.getHours()}:${date.getMinutes()}`))).toEqual(new Set(["22:15"]));

  // At 9:00 today's 8:00 has passed, so 19 dates remain.
  const early = buildReminderDates(new Date(2023, 0, 1, 8, 0), now);
  expect([early.length, early[0]!.getDate()]).toEqual([19, 21]);
});

test("no two days of a plan share a number, nor do they take one of a borrowed book", () => {
  const numbers = buildReminderDates(new Date(2023, 0, 1, 22), new Date(2026, 11, 20)).map(reminderId);
  expect(new Set(numbers).size).toBe(20);
  // 20 December: (1220 + 1300) % 1200 + 1400 = 1520.
  expect(numbers.slice(0, 1)).toEqual([1520]);
  expect(Math.min(...numbers)).toBeGreaterThan(1230);
});
