/*
 * Pins down that the list helpers leave their input alone.
 */
import { expect, test } from "vitest";
import { listWithoutIndex, listWithReplacedIndex } from "./listChanges";

test("a changed list is a copy; a place outside changes nothing", () => {
  const list = ["a", "b", "c"];
  expect(listWithoutIndex(list, 1)).toEqual(["a", "c"]);
  expect(listWithReplacedIndex(list, 2, "d")).toEqual(["a", "b", "d"]);
  // These are the places just outside three entries; toBe asks for the very same array back.
  for (const outside of [-1, 3]) {
    expect(listWithoutIndex(list, outside)).toBe(list);
    expect(listWithReplacedIndex(list, outside, "d")).toBe(list);
  }
  expect(list).toEqual(["a", "b", "c"]);
});
