import { expect, test } from "vitest";
import { monthSpans } from "./monthSpans";

const daysFrom = (year: number, month: number, day: number, count: number) =>
  Array.from({ length: count }, (_, index) => ({ day: new Date(year, month - 1, day + index) }));

test("a month stands over the middle of its days in view", () => {
  const days = daysFrom(2025, 12, 22, 20);
  // Ten days in view: 27 to 31 December and 1 to 5 January.
  expect(monthSpans(days, 72 + 5 * 44, 440)).toEqual([
    { year: 2025, month: 12, middle: 110 },
    { year: 2026, month: 1, middle: 330 },
  ]);
  // Half a day further on, of the last of December only half is left.
  expect(monthSpans(days, 72 + 9.5 * 44, 440).map((span) => span.middle)).toEqual([11, 231]);
});

test("the room around the days belongs to no month", () => {
  const days = daysFrom(2026, 5, 1, 5);
  expect(monthSpans(days, 0, 400)).toEqual([{ year: 2026, month: 5, middle: (72 + 72 + 5 * 44) / 2 }]);
  expect(monthSpans([], 0, 400)).toEqual([]);
});
