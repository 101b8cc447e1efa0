/*
 * Checks which format is found for a file's dates, and which day a cell gives once the format is
 * known.
 */
import { expect, test } from "vitest";
import { detectImportDateFormat, parseImportDate } from "./ImportDateFormat";
import { ImportTable } from "./ImportTable";

const columns = { start: ["Start"], end: ["End"] };

// "01/02/2023" alone fits two formats once each, and the later one in the list, day first, wins.
// With "01/31/2023" beside it, month first wins by 2 to 1.
test.each([
  [["2023/01/02", "2023/12/31"], "slash_yyyyMMdd"],
  [["01/02/2023"], "slash_ddMMyyyy"],
  [["01/02/2023", "01/31/2023"], "slash_MMddyyyy"],
  [["2023-1-2"], "dash_yyyyMMdd"],
  [["20230102"], "yyyyMMdd"],
  [["2023/01/02 10:30"], "slash_yyyyMMdd"],
  [["2023.01.02.", "", "soon"], "dot_yyyyMMdd"],
  [["29/02/2024"], "slash_ddMMyyyy"],
  [["31/04/2023"], null],
  [["soon"], null],
  [[], null],
])("the dates %j are written as %s", (dates, format) => {
  const rows = dates.map((date, index) => (index % 2 ? ["", date] : [date, ""]));
  expect(detectImportDateFormat(new ImportTable([["Start", "End"], ...rows], columns))).toBe(format);
});

// 45662 is read as a spreadsheet's day number whatever the format: 9136 days after 1 January 2000.
test.each([
  ["slash_yyyyMMdd", "99/12/31", "1999-12-31"],
  ["slash_yyyyMMdd", "24/01/15 10:30", "2024-01-15"],
  ["dash_yyyyMMdd", "2023-01-02T10:30:00Z", "2023-01-02"],
  ["ddMMyyyy", "02012023", "2023-01-02"],
  ["slash_yyyyMMdd", "45662", "2025-01-05"],
  ["slash_yyyyMMdd", "2023-01-02", undefined],
  ["yyyyMMdd", "230102", undefined],
  ["yyyyMMdd", "", undefined],
] as const)("in %s, %s is %s", (format, cell, expected) => {
  // The Swedish locale writes a local date as yyyy-MM-dd.
  expect(parseImportDate(format, cell)?.toLocaleDateString("sv")).toBe(expected);
});
