import { expect, test } from "vitest";
import { buildOcrText, detectOcrLanguage, removeJoint } from "./ocrText";
import { joinPieces, type OcrWord, wordsBetween } from "./ocrWords";

/** Words of a page: each line from left to right, one below the other. */
const page = (...lines: string[]): OcrWord[] =>
  lines.flatMap((line, row) =>
    line.split(" ").map((text, place) => ({
      text,
      left: place * 50,
      right: place * 50 + 40,
      top: row * 20,
      bottom: row * 20 + 16,
    })),
  );

test.each([
  ["two words", ["two words"], []],
  ["hyphen-ated word", ["a hyphen-", "ated word"], [8]],
  ["a - dash", ["a -", "dash"], []],
  ["One. Two", ["One.", "Two"], []],
  ["책을 읽는 밤", ["책을 읽는", "밤"], [5]],
  ["책을 읽는다. 밤", ["책을 읽는다.", "밤"], []],
  ["", [], []],
])("%s is put together from its lines", (text, lines, joints) => {
  const built = buildOcrText(page(...lines));
  expect(built.text).toContain(text);
  expect(built.joints).toEqual(joints);
});

test("a hyphen or a blank from a line's end can be taken out, and the others keep their place", () => {
  const built = buildOcrText(page("hyphen-", "ated and long-", "er"));
  expect(built.joints).toEqual([6, 20]);
  const once = removeJoint(built, 6);
  expect([once.text, once.joints]).toEqual(["hyphenated and long-er", [19]]);
  expect(removeJoint(once, 19).text).toBe("hyphenated and longer");
});

test("a language is told by its letters", () => {
  const texts = ["Hello", "été", "中文字", "책", "Привіт, їжак", "12.5", "Größe äöü"];
  expect(texts.map(detectOcrLanguage)).toEqual(["en", "es", "ja", "ko", "uk", "", "de"]);
});

test("what recognition has split is one word again, and what it can't place stays as it is", () => {
  const [don, mark, t, now] = page("don ' t now");
  const words = joinPieces({ text: "don't\nnow", pieces: [don!, mark!, t!, now!] });
  expect(words.map(({ text, left, right }) => [text, left, right])).toEqual([
    ["don't", 0, 140],
    ["now", 150, 190],
  ]);
  expect(joinPieces({ text: "else", pieces: [don!] })).toEqual([don]);
  expect(wordsBetween(words, [1, 0])).toHaveLength(2);
  expect(wordsBetween(words, [1])).toEqual([words[1]]);
});
