import { expect, test } from "vitest";
import { breakIntoLines } from "./breakIntoLines";

test.each([
  ["alpha bravo gamma delta omega", ["alpha bravo gamma", "delta omega"]],
  ["abcdefghijklmnopqrstuvwxyzabcd", ["abcdefghijklmnopqrstuvwxyzabcd"]],
  ["abcdefghijklmnopqrstuvwxyz and more", ["abcdefghijklmnopqrstuvwxyz", "and more"]],
  ["  two  ", ["two"]],
  ["", []],
])("%j", (text, lines) => {
  expect(breakIntoLines(text)).toEqual(lines);
});
