/*
 * Draws three full rounds from one pool and expects 0 to 9 in each.
 */
import { expect, test } from "vitest";
import { RandomDrawPool } from "./RandomDrawPool";

test("no number comes again before all others have come", () => {
  const pool = new RandomDrawPool(9);
  for (let round = 0; round < 3; round++) {
    const drawn = Array.from({ length: 10 }, () => pool.draw());
    // The default sort compares as text, which works here because each number has one digit.
    expect(drawn.sort()).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9]);
  }
});
