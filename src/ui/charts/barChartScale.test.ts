import { expect, test } from "vitest";
import { barAt, barHeights, barMiddle } from "./barChartScale";

test.each([
  ["fills the height with the largest value", [5, 10], [160, 320]],
  ["keeps a small or negative value in sight", [1, -3, 1000], [5, 5, 320]],
  ["shows no bars when all is 0 or less", [0, 0, -1], [0, 0, 0]],
])("%s", (_, values, heights) => {
  const drawn = barHeights(values, 350);
  for (const [index, height] of heights.entries()) expect(drawn[index]).toBeCloseTo(height);
});

test("twelve bars of a chart 300 wide", () => {
  expect(barMiddle(0, 12) * 300).toBeCloseTo(20 + 21.667 / 2);
  expect(barMiddle(11, 12) * 300).toBeCloseTo(280 - 21.667 / 2);
  // From edge to edge, a finger finds the bar it is on, and beside them the outermost.
  expect([0, 0.05, 0.1, 0.5, 0.93, 1].map((share) => barAt(share, 12))).toEqual([0, 0, 0, 6, 11, 11]);
  expect(barAt(0.9, 1)).toBe(0);
});
