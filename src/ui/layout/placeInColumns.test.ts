/*
 * Checks column and top of each placed item, written as short texts, and the height of the whole.
 */
import { expect, test } from "vitest";
import { placeInColumns } from "./placeInColumns";

// In the third case column 1 ends first, at 10, so the last item ends at 25 and the height stays
// 30.
test.each([
  ["one column is a plain list", 1, [10, 20, 30], ["0 at 0", "0 at 10", "0 at 30"], 60],
  ["equal heights alternate", 2, [10, 10, 10], ["0 at 0", "1 at 0", "0 at 10"], 20],
  ["the shortest column is next", 3, [30, 10, 20, 15], ["0 at 0", "1 at 0", "2 at 0", "1 at 10"], 30],
  ["of equal ends the first column is next", 2, [5, 10, 5, 7], ["0 at 0", "1 at 0", "0 at 5", "0 at 10"], 17],
  ["nothing takes no room", 2, [], [], 0],
])("%s", (_, columns, heights, expected, height) => {
  const placed = placeInColumns(heights, columns);
  expect(placed.places.map((place) => `${place.column} at ${place.top}`)).toEqual(expected);
  expect(placed.height).toBe(height);
});
