import { afterEach, expect, test } from "vitest";
import { dayPeriods } from "./dayPeriods";
import { setFormattingLocale } from "./formattingLocale";

afterEach(() => setFormattingLocale("en-US"));

test("clocks that count to 12 tell the halves of the day apart, before or after the time", () => {
  expect(dayPeriods()).toEqual({ names: ["AM", "PM"], isFirst: false });
  setFormattingLocale("ko-KR");
  expect(dayPeriods()).toMatchObject({ isFirst: true });
  setFormattingLocale("de-DE");
  expect(dayPeriods()).toBeNull();
});
