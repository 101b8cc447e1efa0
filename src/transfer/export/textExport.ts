import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import type { BookExportInfo, ExportItem, ExportRow } from "./BookExportInfo";
import { markdownWords } from "./markdownWords";

/** A line with places for others. It is looked up once: a shelf has a hundred thousand of them. */
function formOf(key: TextKey): (...texts: string[]) => string {
  const form = translate(key);
  return (...texts) => `${form.replaceAll(/\{(\d)\}/g, (place, index) => texts[index] ?? place)}\n`;
}

export function renderMarkdownExport({ book, notes }: BookExportInfo): string {
  const data = formOf("export.md.sectionData");
  const image = formOf("export.md.sectionImage");
  const itemLine = ({ label, value, isImage }: ExportItem) => {
    // A form can be half empty, a page to read is not.
    if (value === "") return "";
    if (!isImage) return data(markdownWords(label), markdownWords(value));
    const path = encodeURI(value).replaceAll(/[()]/g, "\\$&");
    return `\n${image(`![${markdownWords(label)}](${path})`)}\n`;
  };
  const title = formOf("export.md.sectionTitle");
  const sections = book.map((section) => {
    const head = section.title ? `***\n${title(markdownWords(section.title))}` : "";
    return `${head}${section.items.map(itemLine).join("")}\n`;
  });
  if (notes.length === 0) return sections.join("");
  const number = formOf("export.md.noteNumber");
  return [
    ...sections,
    `***\n${formOf("export.md.noteTableTitle")()}`,
    ...notes.map((note, index) => `${number(`#${index + 1}`)}${linesOf(note, itemLine)}\n`),
  ].join("");
}

export function renderTextExport({ book, notes }: BookExportInfo): string {
  const data = formOf("export.txt.sectionData");
  const image = formOf("export.txt.sectionImage");
  const itemLine = ({ label, value, isImage }: ExportItem) => (isImage ? image(value) : data(label, value));
  const title = formOf("export.txt.sectionTitle");
  const sections = book.map((section) => {
    const head = section.title ? title(section.title) : "";
    return `${head}${section.items.map(itemLine).join("")}\n`;
  });
  if (notes.length === 0) return sections.join("");
  return [
    ...sections,
    formOf("export.txt.noteTableTitle")(),
    ...notes.map((note) => `${linesOf(note, itemLine)}\n`),
  ].join("");
}

function linesOf(row: ExportRow, itemLine: (item: ExportItem) => string): string {
  return row.flatMap(({ items }) => items.map(itemLine)).join("");
}
