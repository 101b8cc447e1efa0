/*
 * Checks how a note's position reads, both in its own unit and as a share of the book's total.
 */
import { expect, test } from "vitest";
import { pageRangeText, percentRangeText, percentText } from "./notePosition";

/**
 * With a total of 200, a value of 10 is a share of 5.00%.
 */
const at = (start: number | null, end: number | null, pageType = "PERCENT") => ({
  pageType,
  total: 200,
  start,
  end,
});

// Equal, reversed or missing ends all fall back to the start alone: 20 to 10 reads "20%".
test("a range needs an end after its start", () => {
  const cases: [number | null, number | null, string, string][] = [
    [10, 20, "10% ~ 20%", "5.00% ~ 10.00%"],
    [10, 10, "10%", "5.00%"],
    [20, 10, "20%", "10.00%"],
    [25, null, "25%", "12.50%"],
  ];
  for (const [start, end, position, percent] of cases) {
    expect(pageRangeText(at(start, end), false)).toBe(position);
    expect(percentRangeText(at(start, end))).toBe(percent);
  }
});

// A total of 0 must give an empty text, as dividing by it has no usable result.
test("a book without a total has no percentages", () => {
  expect(percentText(25, 0)).toBe("");
  expect(percentRangeText({ ...at(10, 20), total: 0 })).toBe("");
});
