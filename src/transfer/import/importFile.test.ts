import { expect, test } from "vitest";
import { decodeImportText } from "./decodeImportText";
import { ImportSettingsViewModel } from "./ImportSettingsViewModel";
import { ImportTable } from "./ImportTable";
import { detectCsvDelimiter, readCsv } from "./readCsv";
import { sample } from "./sources/sample";

const bytes = (text: string, ...before: number[]) =>
  new Uint8Array([...before, ...new TextEncoder().encode(text)]);

test("a text is read in UTF-8 and what else files come in", () => {
  expect(decodeImportText(bytes("Title,작가", 0xef, 0xbb, 0xbf))).toBe("Title,작가");
  const wide = [..."Ünsal"].flatMap((letter) => [letter.charCodeAt(0), 0]);
  expect(decodeImportText(new Uint8Array([0xff, 0xfe, ...wide]))).toBe("Ünsal");
  expect(decodeImportText(new Uint8Array([0x43, 0x61, 0x66, 0xe9]))).toBe("Café");
});

test.each([
  ["commas", "a,b\n1,2", ","],
  ["a comma within a cell", "Title;Author\nRivers, lakes;Kim", ";"],
  ["a line break within a cell", 'a;b\n"one\ntwo, three";4\n5;6', ";"],
  ["tabs", "a\tb\n1\t2", "\t"],
  ["bars", "a|b|c\n1||3", "|"],
  ["one column", "a\nb", ","],
  ["blank lines before", "\n\na;b\n1;2", ";"],
  ["nothing", "", ","],
])("the sign between cells is found: %s", (_, text, delimiter) => {
  expect(detectCsvDelimiter(text)).toBe(delimiter);
});

test.each([
  ["mixed line ends", "a,b\r\n1,2\n3,4\r5,6\r\n", "a b/1 2/3 4/5 6"],
  ["quotes, line breaks and the sign itself in cells", 'a,b\n"1, ""x""\ny",2', 'a b/1, "x"\ny 2'],
  ["a quote that is never closed", 'a,b\n1,"x\n2,y\n3,z\n', "a b/1 x/2 y/3 z"],
  [
    "one that seems to be closed by a later cell",
    'a,b,c\n1,"x,5\n3,"z",6\n7,"u\nv",8',
    "a b c/1 x 5/3 z 6/7 u\nv 8",
  ],
  ["quotes within a quoted cell", 'a,b\n"The "5" disk",2\n3,4', 'a b/The "5" disk 2/3 4'],
  ["quotes that are no quotes", `a,b\n${'"x,1\n'.repeat(3)}`, "a b/x 1/x 1/x 1"],
  ["numbers", "a,b\n007,0123\n", "a b/007 0123"],
])("all that can be read is read: %s", (_, text, expected) => {
  expect(
    readCsv(text)
      .map((record) => record.join(" "))
      .join("/"),
  ).toBe(expected);
});

test("open quotes in many rows, or behind many, lose no row", () => {
  expect(readCsv(`a,b\n${'1,"x\n'.repeat(10_000)}`)).toHaveLength(10_001);
  expect(readCsv(`a,b\n${"1,x\n".repeat(200_000)}1,"x`)).toHaveLength(200_002);
});

test("cells are found by what they hold", () => {
  const columns = { title: ["Title"], start: ["STARTEDDATE", "시작일"], end: ["End"], note: [] };
  const table = new ImportTable(
    [["Title ", " End", "시작일"], ["It"], ["Us", "", "2020"], ["It", "1"]],
    columns,
    "/a/b.csv",
  );
  expect(table.cell("title", 0)).toBe("It");
  expect(table.cell("start", 1)).toBe("2020");
  for (const [field, row] of [
    ["start", 0],
    ["end", 1],
    ["title", 7],
    ["constructor", 0],
  ] as const) {
    expect(table.cell(field, row)).toBeUndefined();
  }
  expect(table.distinctValues(0)).toEqual(["It", "Us"]);
  expect(table.missingColumns()).toEqual(["End"]);
  expect([table.fileName, table.hasData, new ImportTable([["Title"]], columns).hasData]).toEqual([
    "b.csv",
    true,
    false,
  ]);
});

test("a list is known by its ending, also in capitals", async () => {
  const headings = Object.values(sample.columns).map(([heading]) => heading);
  const list = [headings, headings.map(() => "Emma")].join("\n");
  const page = new ImportSettingsViewModel(sample);
  for (const [name, isTaken] of [
    ["books.txt", false],
    ["BOOKS.CSV", true],
  ] as const) {
    await page.load(new File([list], name));
    expect(page.isReady).toBe(isTaken);
  }
});
