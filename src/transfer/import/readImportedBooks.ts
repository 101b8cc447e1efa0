import { logError } from "@/platform/log";
import { type ImportedBook, type ImportMeanings, ImportRow } from "./ImportRow";
import type { ImportTable } from "./ImportTable";
import type { CsvImportSource } from "./sources/CsvImportSource";

/** The books of a file, in its order, which they keep when they are sorted by the time when they were added. */
export function readImportedBooks(
  table: ImportTable,
  source: CsvImportSource,
  meanings: ImportMeanings,
): { books: ImportedBook[]; unreadableRows: number } {
  const now = Date.now();
  const read: ImportedBook[] = [];
  for (const index of table.rows.keys()) {
    try {
      read.push(source.read(new ImportRow(table, index, meanings, now + index - table.rows.length)));
    } catch (error) {
      logError(`Row ${index + 1} can't be read`, error);
    }
  }
  return { books: source.join?.(read) ?? read, unreadableRows: table.rows.length - read.length };
}
