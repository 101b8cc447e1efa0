import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { addDays } from "../calendarDays";
import { buildBooksToReturnMessages, returnNoticeId } from "./returnNotices";

beforeEach(() => vi.stubEnv("TZ", "Europe/Berlin"));
afterEach(() => vi.unstubAllEnvs());

vi.mock("@/text/texts", () => ({
  translate: (key: string) => key.split("message")[1],
  translateCount: (_key: string, count: number) => `D-${count}`,
}));

function notices(daysBefore: number[], dueDays: Date[], now: Date): string[] {
  return [...buildBooksToReturnMessages(daysBefore, dueDays, now)].map(([time, text]) => {
    const date = new Date(time);
    return `${date.getMonth() + 1}/${date.getDate()} ${date.getHours()}:${date.getMinutes()} ${text}`;
  });
}

test("notices come at nine, also around the change of the clocks, and the more urgent one of a day counts", () => {
  // Clocks go forward on 29 March and back on 25 October.
  expect(notices([0, 1, 3], [new Date(2026, 2, 30)], new Date(2026, 2, 27, 9))).toEqual([
    "3/29 9:0 D-1",
    "3/30 9:0 D-0",
  ]);
  expect(notices([0, 1, 3], [new Date(2026, 9, 26)], new Date(2026, 9, 1))).toEqual([
    "10/23 9:0 D-3",
    "10/25 9:0 D-1",
    "10/26 9:0 D-0",
  ]);
  expect(notices([1, 3], [new Date(2026, 4, 10), new Date(2026, 4, 12)], new Date(2026, 4, 8))).toEqual([
    "5/9 9:0 D-1",
    "5/11 9:0 D-1",
  ]);
});

test("an overdue book is told of for a week, on days without another notice", () => {
  const dueDays = [new Date(2026, 4, 4), new Date(2026, 4, 6)];
  expect(notices([0], dueDays, new Date(2026, 4, 5, 10))).toEqual([
    "5/6 9:0 D-0",
    ...[7, 8, 9, 10, 11].map((day) => `5/${day} 9:0 Overdue`),
  ]);
});

test("there are 20 notices at most, and each day has a number of its own", () => {
  const days = Array.from({ length: 365 }, (_, day) => addDays(new Date(2026, 0, 1), day));
  expect(notices([0, 1, 3], days.slice(30), new Date(2026, 0, 1))).toHaveLength(20);
  expect(new Set(days.map(returnNoticeId)).size).toBe(365);
  expect(returnNoticeId(new Date(2026, 11, 1))).toBe(101);
});
