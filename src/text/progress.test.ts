import { expect, test } from "vitest";
import { DurationParts, type DurationUnit, formatReadTime } from "./durations";
import { formatPercentValue, formatProgressValue } from "./progress";
import { engineOfTexts } from "./texts";

engineOfTexts.addResourceBundle("en", "app", {
  "time.s": "{s} sec",
  "time.m": "{m} min",
  "time.h": "{h} h",
  "time.ms": "{m} min {s} sec",
  "time.hm": "{h} h {m} min",
  "time.hms": "{h} h {m} min {s} sec",
  "time.formatSeconds": "{0} sec",
  "time.formatMinutes": "{0} min",
  "time.formatHours": "{0} h",
  "time.formatHourMinutes": "{0} h {1} min",
  "page.pageFormat": "p. {0}",
  "page.pagesFormat_one": "{count} page",
  "page.pagesFormat_other": "{count} pages",
  "page.episodeFormat": "ep. {0}",
  "page.episodesFormat_other": "{count} episodes",
});

test.each<[number, DurationUnit, string, string]>([
  [3725, "hms", "01:02:05", "01 h 02 min 05 sec"],
  [3605, "hms", "01:00:05", "01 h"],
  [59, "hm", "00:00", "00 sec"],
  [3660, "hm", "01:01", "01 h 01 min"],
  [125, "ms", "02:05", "02 min 05 sec"],
  [7325, "ms", "122:05", "122 min 05 sec"],
])("%i seconds in %s are %s", (seconds, unit, clock, words) => {
  const parts = DurationParts.ofSeconds(seconds, unit);
  expect(parts.clockText).toBe(clock);
  expect(parts.wordsText).toBe(words);
});

test("a duration below zero keeps its sign on the clock", () => {
  expect(DurationParts.ofSeconds(-65, "hms").clockText).toBe("-00:01:05");
});

test("a read time is told to the minute", () => {
  expect([59, 60, 3599, 3600, 3661.5, 4_442_460].map(formatReadTime)).toEqual([
    "59 sec",
    "1 min",
    "59 min",
    "1 h",
    "1 h 1 min",
    "1,234 h 1 min",
  ]);
});

test.each([
  ["PAGE", 1234, true, "p. 1,234", "1,234 pages"],
  ["PAGE", 1, true, "p. 1", "1 page"],
  ["PAGE", 12.346, true, "p. 12", "12.35 pages"],
  ["PAGE", 118.56, true, "p. 118", "118.56 pages"],
  ["EPISODE", 3, true, "ep. 3", "3 episodes"],
  ["PERCENT", 12.346, true, "12.35%", "12.35%"],
  ["PERCENT", 5.5, true, "05.50%", "05.50%"],
  ["PERCENT", 12.946, false, "12%", "12%"],
  ["TIME", 3725.9, true, "01:02:05", "01:02:05"],
  ["OTHER", 5, true, "5", "5"],
  ["OTHER", null, true, "", ""],
  ["PAGE", null, true, "p. 0", "0 pages"],
])("%s %d is the position %s or the amount %s", (pageType, value, withDecimals, position, amount) => {
  expect(formatProgressValue(pageType, value, withDecimals)).toBe(position);
  expect(formatProgressValue(pageType, value, withDecimals, { plural: true })).toBe(amount);
});

test("page 29 of 100 is 29 %, although its share times 100 is a little less", () => {
  const pages = Array.from({ length: 101 }, (_, page) => page);
  expect(pages.map((page) => formatPercentValue((page / 100) * 100, false))).toEqual(
    pages.map((page) => `${page}%`),
  );
});
