/*
 * Checks both functions together: each row holds the lists, the text that the reader makes of
 * their shared words, and the lists expected afterwards.
 */
import { expect, test } from "vitest";
import { splitWords } from "@/model/words";
import { sharedElements, withSharedChange } from "./sharedElements";

// In the fifth row only "b" is shared and "a" is added: the first list has "a" already and gets no
// second one, while the other gets it at its end.
test.each([
  [["a b"], "b c", ["b c"]],
  [["a b"], "b a", ["b a"]],
  [["a b", "b c"], "b d", ["a b d", "b c d"]],
  [["a b", "b c"], "", ["a", "c"]],
  [["a b", "b c"], "b a", ["a b", "b c a"]],
  [["a", "b"], "", ["a", "b"]],
])("of %j, what they share becomes %j", (lists, after, expected) => {
  const words = lists.map((list) => splitWords(list));
  const before = sharedElements(words);
  expect(words.map((list) => withSharedChange(list, before, splitWords(after)).join(" "))).toEqual(expected);
});
