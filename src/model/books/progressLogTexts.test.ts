/*
 * Checks the sign, rounding and unit format of the change between two positions.
 */
import { expect, test } from "vitest";
import type { PageType } from "./PageType";
import { progressLogTexts } from "./progressLogTexts";

test("a step tells how far it went, on or back", () => {
  // Positions are made whole before they are subtracted: 5.2 - 3.6 is 1.6, which would be cut to
  // 1, yet the episodes differ by 2.
  const cases: [pageType: PageType, value: number | null, valueBefore: number, change: string][] = [
    ["PAGE", 62, 50, " (+12)"],
    ["PAGE", 50, 50, " (+0)"],
    ["PAGE", 40, 50, " (-10)"],
    ["EPISODE", 5.2, 3.6, " (+2)"],
    ["PERCENT", 12.5, 7, " (+05.50)"],
    ["TIME", 3600, 3690, " (-00:01:30)"],
    ["PAGE", null, 50, ""],
  ];
  for (const [pageType, value, valueBefore, change] of cases) {
    expect(progressLogTexts({ seconds: 0, pageType, value, valueBefore }, true)).toMatchObject({
      change,
      duration: "",
    });
  }
});
