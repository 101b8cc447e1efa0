import { strToU8, type Zippable, zipSync } from "fflate";
import { NumberedNames } from "./NumberedNames";
import type { Sheet } from "./sheetTable";

/** What a cell can hold; with more, the whole file counts as damaged. */
const MOST_LETTERS = 32_767;
const MOST_IN_NAME = 31;

const HEAD = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>';
const FORMATS = "http://schemas.openxmlformats.org";
const MAIN = `${FORMATS}/spreadsheetml/2006/main`;
const RELATIONS = `${FORMATS}/officeDocument/2006/relationships`;
const TYPES = "application/vnd.openxmlformats-officedocument.spreadsheetml";

/** The bytes of a workbook that spreadsheet programs open. Every cell is text, so that nothing in it is ever run. */
export function writeWorkbook(sheets: readonly Sheet[]): Uint8Array<ArrayBuffer> {
  const names = new NumberedNames(sheetName);
  const numbered = sheets.map((sheet, index) => ({
    ...sheet,
    number: index + 1,
    name: names.next(sheet.name),
  }));
  const each = (text: (sheet: (typeof numbered)[0]) => string) => numbered.map(text).join("");
  const files: Zippable = {
    "[Content_Types].xml": strToU8(
      `${HEAD}<Types xmlns="${FORMATS}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Default Extension="xml" ContentType="application/xml"/><Override PartName="/xl/workbook.xml" ContentType="${TYPES}.sheet.main+xml"/>${each(({ number }) => `<Override PartName="/xl/worksheets/sheet${number}.xml" ContentType="${TYPES}.worksheet+xml"/>`)}</Types>`,
    ),
    "_rels/.rels": strToU8(
      `${HEAD}<Relationships xmlns="${FORMATS}/package/2006/relationships"><Relationship Id="rId1" Type="${RELATIONS}/officeDocument" Target="xl/workbook.xml"/></Relationships>`,
    ),
    "xl/workbook.xml": strToU8(
      `${HEAD}<workbook xmlns="${MAIN}" xmlns:r="${RELATIONS}"><sheets>${each(({ name, number }) => `<sheet name="${escaped(name)}" sheetId="${number}" r:id="rId${number}"/>`)}</sheets></workbook>`,
    ),
    "xl/_rels/workbook.xml.rels": strToU8(
      `${HEAD}<Relationships xmlns="${FORMATS}/package/2006/relationships">${each(({ number }) => `<Relationship Id="rId${number}" Type="${RELATIONS}/worksheet" Target="worksheets/sheet${number}.xml"/>`)}</Relationships>`,
    ),
  };
  for (const sheet of numbered) files[`xl/worksheets/sheet${sheet.number}.xml`] = strToU8(sheetXml(sheet));
  return zipSync(files, { level: 6 });
}

function sheetXml({ rows, merges = [] }: Sheet): string {
  const lines = rows.map((row, index) => {
    const cells = row.map((value, column) =>
      value
        ? `<c r="${columnName(column)}${index + 1}" t="inlineStr"><is><t xml:space="preserve">${escaped(value)}</t></is></c>`
        : "",
    );
    return `<row r="${index + 1}">${cells.join("")}</row>`;
  });
  const ranges = merges.map(([from, to]) => `<mergeCell ref="${columnName(from)}1:${columnName(to)}1"/>`);
  const merged =
    ranges.length > 0 ? `<mergeCells count="${ranges.length}">${ranges.join("")}</mergeCells>` : "";
  return `${HEAD}<worksheet xmlns="${MAIN}"><sheetData>${lines.join("")}</sheetData>${merged}</worksheet>`;
}

/** 0 is "A", 26 is "AA". */
function columnName(index: number): string {
  const letter = String.fromCharCode(65 + (index % 26));
  return index < 26 ? letter : columnName(Math.floor(index / 26) - 1) + letter;
}

function sheetName(name: string, end: string): string {
  const plain = name.replaceAll(/[:\\/?*[\]]|^\s*'+/g, "").trim() || "Sheet";
  return plain.slice(0, MOST_IN_NAME - end.length).replace(/[\s']+$/, "") + end;
}

const SIGNS: Record<string, string> = {
  "&": "&amp;",
  "<": "&lt;",
  ">": "&gt;",
  '"': "&quot;",
  "\r": "&#13;",
};

function escaped(text: string): string {
  return (
    text
      .slice(0, MOST_LETTERS)
      .replaceAll(/\p{Surrogate}/gu, "\ufffd")
      // biome-ignore lint/suspicious/noControlCharactersInRegex: a file with one of them counts as damaged
      .replaceAll(/[\u0000-\u0008\u000b\u000c\u000e-\u001f\ufffe\uffff]/g, "")
      // Spreadsheets read "_x0041_" as "A".
      .replaceAll(/_(?=x[0-9a-f]{4}_)/gi, "_x005F_")
      .replaceAll(/[&<>"\r]/g, (sign) => SIGNS[sign]!)
  );
}
