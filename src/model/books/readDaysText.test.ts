/*
 * Checks day counts that include both the first and the last day and leave out the days strictly
 * inside pauses. The clock stands at 9:00 on 1 April, which serves as today for readings still
 * going on.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { engineOfTexts } from "@/text/texts";
import { ReadPauseModel } from "./ReadPauseModel";
import { ReadRecordModel } from "./ReadRecordModel";
import { readDaysText, readingDaysText } from "./readDaysText";

// Reduces the text to the bare number.
engineOfTexts.addResourceBundle("en", "app", { "time.duringDay": "{0}" });

const march = (day: number, hour = 0) => new Date(2026, 2, day, hour);
const pause = (start: Date, end: Date) => new ReadPauseModel({ start: start.getTime(), end: end.getTime() });

beforeEach(() => {
  vi.stubEnv("TZ", "Europe/Berlin");
  vi.useFakeTimers({ now: new Date(2026, 3, 1, 9) });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test("a reading counts its first day and today, without the days inside its pauses", () => {
  const textOf = (start: Date, ...readPauseList: ReadPauseModel[]) =>
    readDaysText(new ReadRecordModel({ start: start.getTime(), readPauseList }));
  // Ten hours, but two calendar days.
  expect(textOf(march(31, 23))).toBe("2");
  expect(textOf(march(1))).toBe("32");
  // The pause from 2 to 5 March takes away the 3rd and 4th, 32 - 2 = 30; the one within 9 March
  // takes nothing.
  expect(textOf(march(1), pause(march(2), march(5)), pause(march(9, 1), march(9, 2)))).toBe("30");
  expect(textOf(march(1), new ReadPauseModel({ start: march(9).getTime() }))).toBe("32");
  // A start in the future gives a count below 1, shown as a question mark.
  expect(textOf(new Date(2026, 3, 2))).toBe("?");
  expect(readDaysText(new ReadRecordModel())).toBe("?");
});

test("an ended reading counts its first and last day, without pauses that ended later", () => {
  const pauses = [pause(march(2), march(5)), pause(march(8), march(20))];
  // The second pause ends after 10 March and is ignored: 10 - 2 = 8.
  expect(readingDaysText(march(1), pauses, march(10))).toBe("8");
  expect(readingDaysText(march(1, 9), [], march(1, 8))).toBe("1");
  expect(readingDaysText(march(1), [], null)).toBe("?");
});
