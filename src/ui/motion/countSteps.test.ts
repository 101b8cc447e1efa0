/*
 * Checks the steps of a count by the rules they must keep, not by their exact values, apart from
 * the shortest ways. The easing curve that shares out their times is tested on its own.
 */
import { expect, test } from "vitest";
import { countSteps } from "./countSteps";
import { cubicBezier } from "./cubicBezier";

test("a streak that grew by one takes one step", () => {
  expect(countSteps(4, 5)).toEqual([{ value: 5, time: 500 }]);
  expect(countSteps(5, 5)).toEqual([]);
});

test.each([
  [0, 100],
  [100, 0],
  [0, 17],
  [3, 13],
  [0, 9],
])("from %d to %d every step moves on, and none is too short to be seen", (from, to) => {
  const steps = countSteps(from, to);
  const values = [from, ...steps.map((step) => step.value)];
  // A way of 17 has to fit into 16 steps, so one of them counts by two.
  expect(steps).toHaveLength(Math.min(Math.abs(to - from), 16));
  expect(values.at(-1)).toBe(to);
  // Catches a step that stands still or turns back, in either direction of counting.
  for (let i = 1; i < values.length; i++)
    expect(Math.sign(values[i]! - values[i - 1]!)).toBe(Math.sign(to - from));
  expect(Math.min(...steps.map((step) => step.time))).toBeGreaterThanOrEqual(30);
});

test("the curve goes where a browser draws it", () => {
  const ease = cubicBezier(0.25, 0.1, 0.25, 1);
  // Rounded, because the curve is found by halving an interval and only comes close to the exact
  // value.
  expect([0, 0.25, 0.5, 0.75, 1].map((time) => +ease(time).toFixed(3))).toEqual([0, 0.409, 0.802, 0.96, 1]);
});
