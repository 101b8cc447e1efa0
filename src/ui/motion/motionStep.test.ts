import { expect, test } from "vitest";
import { firstStep, stepAfter } from "./motionStep";

test("a row climbs and leans back, until it leans no further", () => {
  const steps = [firstStep];
  for (let i = 0; i < 8; i++) steps.push(stepAfter(steps.at(-1)!));
  expect(steps.map((step) => step.angle)).toEqual([0, -7.5, -15, -22.5, -30, -37.5, -45, -45, -45]);
  expect(steps[1]!.offset).toBeCloseTo(-160 / Math.cos(Math.PI / 24));
  expect(steps[8]!.offset).toBeCloseTo(-160 * 8 * Math.SQRT2);
});
