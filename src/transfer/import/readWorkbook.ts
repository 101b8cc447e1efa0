import { strFromU8, unzipSync } from "fflate";
import { verolindSheetName } from "./sources/verolindTable";

const MOST_BYTES = 128 * 2 ** 20;

/** The records of the sheet that has our name, or else of the first one. */
export function readWorkbook(bytes: Uint8Array): string[][] {
  const read = (...names: string[]) => {
    const filter = ({ name, originalSize }: { name: string; originalSize: number }) => {
      if (!names.includes(name)) return false;
      if (originalSize > MOST_BYTES) throw new RangeError(`${name} is too large`);
      return true;
    };
    const files = unzipSync(bytes, { filter });
    return names.map(
      (name) => files[name] && new DOMParser().parseFromString(strFromU8(files[name]), "text/xml"),
    );
  };
  const [workbook, relations, texts] = read(
    "xl/workbook.xml",
    "xl/_rels/workbook.xml.rels",
    "xl/sharedStrings.xml",
  );
  if (!workbook || !relations) throw new TypeError("This is no workbook");

  const sheets = elements(workbook, "sheet");
  const ours = sheets.find((sheet) => sheet.getAttribute("name") === verolindSheetName) ?? sheets[0];
  const id = [...(ours?.attributes ?? [])].find(({ localName }) => localName === "id")?.value;
  const target = elements(relations, "Relationship")
    .find((each) => each.getAttribute("Id") === id)
    ?.getAttribute("Target");
  const [sheet] = read(target?.startsWith("/") ? target.slice(1) : `xl/${target}`);
  if (!sheet) throw new TypeError("The workbook has no sheet");
  const shared = texts ? elements(texts, "si").map(textIn) : [];
  return elements(sheet, "row").map((row) => cellsOf(row, shared));
}

function elements(parent: Document | Element, name: string): Element[] {
  return [...parent.getElementsByTagNameNS("*", name)];
}

function textIn(element: Element): string {
  return elements(element, "t")
    .map(({ textContent }) => textContent)
    .join("");
}

/** Empty cells may be left out, so each one says where it stands. */
function cellsOf(row: Element, shared: readonly string[]): string[] {
  const cells: string[] = [];
  for (const cell of elements(row, "c")) {
    const value = elements(cell, "v")[0]?.textContent ?? "";
    const type = cell.getAttribute("t");
    const text = type === "s" ? (shared[Number(value)] ?? "") : type === "inlineStr" ? textIn(cell) : value;
    cells[columnIndex(cell.getAttribute("r")) ?? cells.length] = text;
  }
  return Array.from(cells, (text) => text ?? "");
}

/** Of "AB12" it is 27. */
function columnIndex(place: string | null): number | undefined {
  const [letters] = /^[A-Z]{1,3}/.exec(place ?? "") ?? [];
  if (!letters) return undefined;
  return [...letters].reduce((sum, letter) => 26 * sum + letter.charCodeAt(0) - 64, 0) - 1;
}
