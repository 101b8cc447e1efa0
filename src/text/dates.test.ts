import { afterEach, expect, test } from "vitest";
import { dateFormatWithoutYear, datePatterns, formatUserDate, localizedDateFormat } from "./dates";
import { setFormattingLocale } from "./formattingLocale";

afterEach(() => setFormattingLocale("en-US"));

const morning = new Date(2024, 0, 5, 8, 7, 9);

test.each([
  ["yMd", "1/5/2024", "5.1.2024"],
  ["yMMMd", "Jan 5, 2024", "5. Jan. 2024"],
  ["M/d/y", "1/5/2024", "1/5/2024"],
  ["d.M.y", "5.1.2024", "5.1.2024"],
  ["y-M-d", "2024-1-5", "2024-1-5"],
  ["MMMd", "Jan 5", "5. Jan."],
  ["E", "Fri", "Fr"],
  ["Hm", "08:07", "08:07"],
  ["yMd jm", "1/5/2024 8:07 AM", "5.1.2024 8:07"],
  ["yyyy/MM/dd", "2024/01/05", "2024/01/05"],
  ["yyyyMMdd_HHmmss", "20240105_080709", "20240105_080709"],
])("%s writes a date as %s, in German as %s", (pattern, english, german) => {
  // The engine parts the time from "AM" by a narrow blank.
  const write = () => localizedDateFormat(pattern)(morning).replaceAll("\u202f", " ");
  expect(write()).toBe(english);
  setFormattingLocale("de-DE");
  expect(write()).toBe(german);
});

test("midnight is the hour 00", () => {
  expect(localizedDateFormat("Hm")(new Date(2024, 0, 5))).toBe("00:00");
});

test("each pattern has a form without the year", () => {
  expect(datePatterns).toHaveLength(11);
  const shortened = datePatterns.map((pattern) =>
    localizedDateFormat(dateFormatWithoutYear(pattern)!)(morning),
  );
  expect(shortened.join(" ")).toBe("1/5 Jan 5 1/5 1-5 1.5 5/1 5-1 5.1 1/5 1-5 1.5");
  expect(dateFormatWithoutYear("MMMd")).toBeNull();
});

test("a date that is not set has its placeholder", () => {
  expect(formatUserDate(null, "yMd")).toBe("?");
  expect(formatUserDate(0, "yMd", "-")).toBe("-");
  expect(formatUserDate(morning.getTime(), "yMd")).toBe("1/5/2024");
});
