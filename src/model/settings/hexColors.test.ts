/*
 * Runs the hex reader over accepted and refused texts, and the writer over one translucent colour.
 */
import { expect, test } from "vitest";
import { colorFromHex, colorToHex6 } from "./hexColors";

test.each([
  ["1E88E5", 0xff1e88e5],
  ["#1e88e5", 0xff1e88e5],
  [" 0x1e88e5 ", 0xff1e88e5],
  ["# 80FF0000", 0x80ff0000],
  ["12345", 0x00012345],
  ["XYZ", null],
  ["", null],
])("“%s” is read as a colour", (text, color) => expect(colorFromHex(text)).toBe(color));

test("a colour is written with six digits, whatever its opacity", () => {
  // Green 0x0f needs its leading zero; the alpha 0x80 is dropped.
  expect(colorToHex6(0x80000fa0)).toBe("000FA0");
});
