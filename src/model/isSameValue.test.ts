/*
 * Checks deep equality against a table of value pairs, each with its expected answer.
 */
import { expect, it } from "vitest";
import { GoalModel } from "./goals/GoalModel";
import { isSameValue } from "./isSameValue";

/**
 * Point and Size hold the same field, so only the prototype check can tell them apart.
 */
class Point {
  constructor(readonly x: number) {}
}
class Size {
  constructor(readonly x: number) {}
}

it("compares by what values hold", () => {
  const cases: [unknown, unknown, boolean][] = [
    [{ a: [1, { b: "x" }] }, { a: [1, { b: "x" }] }, true],
    [{ a: 1 }, { a: 1, b: undefined }, false],
    [{ a: undefined }, { b: undefined }, false],
    [[1, 2], [2, 1], false],
    [null, {}, false],
    [new Point(1), new Point(1), true],
    [new Point(1), new Size(1), false],
    [new Date(5), new Date(5), true],
    [new Date(5), new Date(6), false],
    [new Set([1]), new Set([2]), false],
    [new GoalModel({ createdAt: 1, goal: 2 }), new GoalModel({ createdAt: 1, goal: 3 }), false],
  ];
  // The label is only a hint: JSON.stringify drops undefined fields and prints a Set as {}.
  for (const [a, b, same] of cases) expect(isSameValue(a, b), JSON.stringify([a, b])).toBe(same);
});
