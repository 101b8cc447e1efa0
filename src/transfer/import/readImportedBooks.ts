import { logError } from "@/platform/log";
import { type ImportedBook, type ImportMeanings, ImportRow } from "./ImportRow";
import type { ImportTable } from "./ImportTable";
import type { CsvImportSource } from "./sources/CsvImportSource";

/** The books of a file, in its order, which they keep when they are sorted by the time when they were added. */
export function readImportedBooks(
  table: ImportTable,
  source: CsvImportSource,
  meanings: ImportMeanings,
): (ImportedBook | null)[] {
  const now = Date.now();
  return table.rows.map((_, index) => {
    try {
      return source.read(new ImportRow(table, index, meanings, now + index - table.rows.length));
    } catch (error) {
      logError(`Row ${index + 1} can't be read`, error);
      return null;
    }
  });
}
