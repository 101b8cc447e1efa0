import { expect, test } from "vitest";
import { splitByWords } from "./splitByWords";

test.each([
  ["The sea, the sea", ["sea"], "The [sea], the [sea]"],
  ["C++ (2nd ed.) and C", ["C++", "(2nd", "ed."], "[C++] [(2nd] [ed.]) and C"],
  ["Sea", ["sea"], "Sea"],
  ["An empty word is in every text", ["", "empty"], "An [empty] word is in every text"],
  ["Nothing asked for", [""], "Nothing asked for"],
])("%s: %j", (text, words, expected) => {
  const pieces = splitByWords(text, words);
  expect(pieces.map((piece) => (piece.isMatch ? `[${piece.text}]` : piece.text)).join("")).toBe(expected);
});
