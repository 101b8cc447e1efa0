import { fileBaseName } from "@/text/fileBaseName";

/** What a column holds for the books, and the headings that it can have in the file: the first one found counts. */
export type ColumnMap = Readonly<Record<string, readonly string[]>>;

/** The rows of a file that the reader has opened, asked for by what they hold instead of by column. */
export class ImportTable {
  readonly headings: readonly string[];
  readonly rows: readonly (readonly string[])[];

  constructor(
    records: readonly (readonly string[])[],
    readonly columnMap: ColumnMap,
    private readonly path = "",
  ) {
    this.headings = (records[0] ?? []).map((heading) => heading.trimEnd());
    this.rows = records.slice(1);
  }

  get fileName(): string {
    return fileBaseName(this.path);
  }

  get hasData(): boolean {
    return this.headings.length > 0 && this.rows.length > 0;
  }

  /** -1 for a field that the file doesn't have. */
  columnIndexOf(field: string): number {
    const names = Object.hasOwn(this.columnMap, field) ? this.columnMap[field]! : [];
    const found = names.find((name) => this.headings.includes(name));
    return found === undefined ? -1 : this.headings.indexOf(found);
  }

  /** Nothing where the row is too short. */
  cell(field: string, row: number): string | undefined {
    return this.rows[row]?.[this.columnIndexOf(field)];
  }

  /** Every cell of a column once, in the order in which they first appear. */
  distinctValues(column: number): string[] {
    if (column < 0 || column >= this.headings.length) return [];
    return [...new Set(this.rows.map((row) => row[column]).filter((cell) => cell !== undefined))];
  }

  /** The headings that the file would need to have besides. */
  missingColumns(needed = this.columnMap): string[] {
    return Object.entries(needed)
      .filter(([field, names]) => names.length > 0 && this.columnIndexOf(field) < 0)
      .map(([, names]) => names[0]!);
  }
}
