/*
 * Pins where headings break: at spaces beyond a width of 20, after ten Japanese letters at the
 * latest since each counts as two, and after 40 letters in a word without end. Outer blanks
 * vanish, and an empty text gives no lines.
 */
import { expect, test } from "vitest";
import { breakIntoLines } from "./breakIntoLines";

test.each([
  ["alpha bravo gamma delta omega", ["alpha bravo gamma", "delta omega"]],
  ["abcdefghijklmnopqrstuvwxyzabcd", ["abcdefghijklmnopqrstuvwxyzabcd"]],
  ["abcdefghijklmnopqrstuvwxyz and more", ["abcdefghijklmnopqrstuvwxyz", "and more"]],
  ["雨の図書館で見つけた古い手紙と海辺の町の物語", ["雨の図書館で見つけた", "古い手紙と海辺の町の", "物語"]],
  ["x".repeat(60), ["x".repeat(40), "x".repeat(20)]],
  ["  two  ", ["two"]],
  ["", []],
])("%j", (text, lines) => {
  expect(breakIntoLines(text)).toEqual(lines);
});
