import { type ExportRow, exportSectionIds } from "./BookExportInfo";

/** A sheet as it is written: its rows, which may leave cells out, and the heads that go over several columns. */
export interface Sheet {
  name: string;
  rows: readonly (readonly (string | undefined)[])[];
  /** Of the first row: from one column to another. */
  merges?: readonly (readonly [from: number, to: number])[];
}

/**
 * Lays rows out below two head rows, the sections and what is in them. A section that only some rows have takes its columns
 * all the same, so that every value stands under its name.
 */
export function sheetTable(rows: readonly ExportRow[]): Omit<Sheet, "name"> {
  const labels = new Map<string, readonly string[]>();
  for (const { id, title, items } of rows.flat()) {
    const known = labels.get(`${id} ${title}`);
    if (!known || items.length > known.length)
      labels.set(
        `${id} ${title}`,
        items.map(({ label }) => label),
      );
  }
  const sections = exportSectionIds.flatMap((id) =>
    [...labels.keys()]
      .filter((name) => name.startsWith(`${id} `))
      .map((name) => [name, id.length + 1] as const),
  );

  const starts = new Map<string, number>();
  const titles: string[] = [];
  const heads: string[] = [];
  const merges: [number, number][] = [];
  for (const [name, titleStart] of sections) {
    const start = heads.length;
    starts.set(name, start);
    titles[start] = name.slice(titleStart);
    heads.push(...labels.get(name)!);
    if (heads.length - start > 1) merges.push([start, heads.length - 1]);
  }
  if (rows.length === 0) return { rows: [] };

  const cells = rows.map((row) => {
    const line: string[] = [];
    for (const { id, title, items } of row) {
      const name = `${id} ${title}`;
      for (const { label, value } of items)
        line[starts.get(name)! + labels.get(name)!.indexOf(label)] = value;
    }
    return line;
  });
  return { rows: [titles, heads, ...cells], merges };
}
