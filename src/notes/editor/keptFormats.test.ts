import { expect, test } from "vitest";
import { foldKept, unfoldKept } from "./keptFormats";
import { detectTextDirection } from "./lineDirections";

test("what the editor doesn't offer comes back as it was", () => {
  const document = [
    { insert: "red", attributes: { bold: true, color: "#f00" } },
    { insert: " and ", attributes: { link: "javascript:alert(1)" } },
    { insert: "\n", attributes: { align: "center", header: 2 } },
    { insert: { image: "old.jpg" }, attributes: { width: 20 } },
    { insert: "\n\n", attributes: { header: 6 } },
    { insert: "plain\n" },
  ];
  const folded = foldKept(document);
  const names = new Set(folded.flatMap(({ attributes }) => Object.keys(attributes ?? {})));
  expect([...names]).toEqual(["bold", "kept", "header", "kept-line"]);
  const [plain, lineEnd] = [{ insert: "plain" }, { insert: "\n" }];
  expect(unfoldKept(folded)).toEqual([...document.slice(0, -1), plain, lineEnd]);
});

test("something pasted that only looks like a kept format does no harm", () => {
  const pasted = [
    { insert: "a", attributes: { kept: "{", "kept-line": "[1]" } },
    { insert: { "kept-object": "no" } },
  ];
  expect(unfoldKept(pasted)).toEqual([{ insert: "a" }, { insert: "" }]);
});

test.each([
  ["12. «שלום» peace", "rtl"],
  ["Peace, שלום", "ltr"],
  ["도서관", "ltr"],
  ["𐤀", "rtl"],
  ["1984 (!)", null],
])("%s runs %s", (text, direction) => {
  expect(detectTextDirection(text)).toBe(direction);
});
