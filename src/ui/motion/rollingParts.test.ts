import { expect, test } from "vitest";
import { rollingParts } from "./rollingParts";

test.each([
  [129, 131, "1", "29", "31"],
  [131, 129, "1", "31", "29"],
  [99, 100, "", "99", "100"],
  [7, 7, "7", "", ""],
])("from %d to %d, %j stays", (from, to, still, before, after) => {
  expect(rollingParts(from, to)).toEqual({ still, before, after });
});
