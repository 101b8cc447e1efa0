import { expect, test } from "vitest";
import { firstCharacters } from "./firstCharacters";

test("characters are never cut in two", () => {
  expect(firstCharacters("👩‍🚀e\u0301a", 2)).toBe("👩‍🚀e\u0301");
  expect(firstCharacters("𠮷野家", 1)).toBe("𠮷");
  expect(firstCharacters("V", 2)).toBe("V");
  expect(firstCharacters("", 2)).toBe("");
});
