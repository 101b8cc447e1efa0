import { strFromU8, unzipSync } from "fflate";
import { expect, test } from "vitest";
import { engineOfTexts } from "@/text/texts";
import type { BookExportInfo, ExportRow } from "./BookExportInfo";
import { exportFileName } from "./exportFileName";
import { markdownWords } from "./markdownWords";
import { NumberedNames } from "./NumberedNames";
import { sheetTable } from "./sheetTable";
import { renderMarkdownExport } from "./textExport";
import { writeWorkbook } from "./workbook";

const section = (id: ExportRow[0]["id"], title: string, ...values: string[]): ExportRow[0] => ({
  id,
  title,
  items: values.map((value, index) => ({ label: `${"abc"[index]}`, value })),
});

test("every value stands under its own name, whatever the other books have", () => {
  const { rows, merges } = sheetTable([
    [section("book_info", "Book", "Tides", "Kim"), section("rental_log", "Loan 1", "due")],
    [
      section("book_info", "Book", "Maps", ""),
      section("purchase_log", "Bought 1", "5", "6"),
      section("read_info", "Reading 1", "good"),
    ],
  ]);
  expect(rows.map((row) => Array.from(row, (cell) => cell ?? "-").join(" "))).toEqual([
    "Book - Reading 1 Bought 1 - Loan 1",
    "a b a a b a",
    "Tides Kim - - - due",
    "Maps  good 5 6",
  ]);
  expect(merges).toEqual([
    [0, 1],
    [3, 4],
  ]);
  expect(sheetTable([])).toEqual({ rows: [] });
});

test("a workbook holds any text as it is, and none that would damage it", () => {
  const bytes = writeWorkbook([
    {
      name: "Notes [1]: 'Tides'",
      rows: [
        ["=1+1", undefined, "a<b>&\n\u0000\ud800\uffff"],
        ["_x0041_", "x".repeat(40_000)],
      ],
      merges: [[0, 1]],
    },
    { name: "notes 1 'tides", rows: [] },
    { name: "?", rows: [[...Array(27).fill(""), "AB"]] },
  ]);
  const files = unzipSync(bytes);
  const text = (name: string) => strFromU8(files[`xl/${name}.xml`]!);
  const sheet = text("worksheets/sheet1");
  expect(sheet).toContain('<c r="A1" t="inlineStr"><is><t xml:space="preserve">=1+1</t>');
  expect(sheet).toContain('<c r="C1" t="inlineStr"><is><t xml:space="preserve">a&lt;b&gt;&amp;\n\ufffd</t>');
  expect(sheet).toContain(">_x005F_x0041_<");
  expect(sheet).toContain(`>${"x".repeat(32_767)}<`);
  expect(sheet).toContain('<mergeCell ref="A1:B1"/>');
  expect(text("worksheets/sheet3")).toContain('r="AB1"');
  expect([...text("workbook").matchAll(/sheet name="([^"]+)"/g)].map(([, name]) => name)).toEqual([
    "Notes 1 'Tides",
    "notes 1 'tides (1)",
    "Sheet",
  ]);
});

test("files of the same name are numbered, within what a name may have", () => {
  const names = new NumberedNames(exportFileName);
  const long = "책".repeat(200);
  expect(["A/B.", "a\\b?", "", "A:B*"].map((title) => names.next(title))).toEqual([
    "A_B_",
    "a_b_ (1)",
    "Verolind",
    "A_B_ (2)",
  ]);
  const bytes = [long, long].map((title) => new TextEncoder().encode(names.next(title)).length);
  expect(Math.max(...bytes)).toBeLessThan(250);
});

test.each([
  ["*Stars* & _lines_, [a](b) <b>&amp;</b>", "\\*Stars\\* & \\_lines\\_, \\[a\\](b) \\<b>\\&amp;\\</b>"],
  [
    "4.5\n1999. A year\n- no list\n\n  a poem",
    "4.5  \n  1999\\. A year  \n  \\- no list  \n    \n  \u00a0\u00a0a poem",
  ],
  ["#tag, see https://a.org/a_b_c.", "#tag, see <https://a.org/a_b_c>."],
])("Markdown shows what the reader wrote: %s", (words, expected) => {
  expect(markdownWords(words)).toBe(expected);
});

test("a text that looks like a place for another one, or like Markdown, stays as it is", () => {
  engineOfTexts.addResource("en", "app", "export.md.sectionData", "{0}: {1}");
  const info: BookExportInfo = {
    title: "",
    book: [section("book_info", "Book", "{1} $& $t(x) *")],
    notes: [],
    images: [],
  };
  expect(renderMarkdownExport(info)).toContain("a: {1} $& $t(x) \\*");
});
