import type { BookType } from "@/model/books/BookType";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { DiskFullError } from "@/platform/database";
import { logError } from "@/platform/log";
import { pickFile } from "@/platform/pickFile";
import { CheckLock } from "@/state/CheckLock";
import { ViewModel } from "@/state/ViewModel";
import type { ZipEntry } from "@/storage/copies/archive/readZip";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { decodeImportText } from "./decodeImportText";
import type { DuplicateImportOption } from "./ImportBookSaver";
import { detectImportDateFormat, type ImportDateFormat } from "./ImportDateFormat";
import type { WordMap } from "./ImportRow";
import { ImportTable } from "./ImportTable";
import { readCsv } from "./readCsv";
import { readSavedTable } from "./readSavedTable";
import type { CsvImportSource } from "./sources/CsvImportSource";
import { takeCovers } from "./takeCovers";

const MOST_BYTES = 64 * 2 ** 20;

export interface ImportSettingsState {
  /** The file that was chosen last. */
  table: ImportTable | null;
  /** Where the covers lie that came with it, by the names that it has for them. */
  covers: ReadonlyMap<string, string>;
  /** Why its books can't be taken over; empty when they can. */
  message: string;
  bookTypes: WordMap<BookType>;
  statuses: WordMap<ReadStatus>;
  dateFormat: ImportDateFormat | null;
  onDuplicate: DuplicateImportOption;
  /** Whether covers are looked for that the file doesn't have. */
  searchesCovers: boolean;
}

/** What the reader says about a file before its books are taken over. */
export class ImportSettingsViewModel extends ViewModel<ImportSettingsState> {
  constructor(private readonly source: CsvImportSource) {
    super({
      table: null,
      covers: new Map(),
      message: "",
      bookTypes: new Map(),
      statuses: new Map(),
      dateFormat: source.dateFormat ?? null,
      onDuplicate: "overwrite",
      searchesCovers: true,
    });
  }

  get isReady(): boolean {
    return this.state.table !== null && this.state.message === "";
  }

  pickFile(): Promise<File | undefined> {
    return CheckLock.instance.suspendWhile(() => pickFile());
  }

  async load(file: File | undefined, tellShare?: (share: number) => void): Promise<void> {
    if (!file) return this.refuse("import.error.noImportModel");
    const { isWorkbook } = this.source;
    if (!isWorkbook && !/csv$/i.test(file.name)) return this.refuse("import.error.extensionNotMatched");
    try {
      const { records, pictures } = isWorkbook ? await readSavedTable(file) : await readList(file);
      this.take(new ImportTable(records, { ...this.source.columns, ...this.source.newerColumns }, file.name));
      if (this.isReady) this.setState({ covers: await takeCovers(pictures, tellShare) });
    } catch (error) {
      if (error instanceof DiskFullError) throw error;
      logError("The file can't be read", error);
      this.refuse(isWorkbook ? "import.error.noWorkbook" : "import.error.noImportModel");
    }
  }

  mapBookType(word: string, type: BookType): void {
    this.setState({ bookTypes: new Map(this.state.bookTypes).set(word, type) });
  }

  mapStatus(word: string, status: ReadStatus): void {
    this.setState({ statuses: new Map(this.state.statuses).set(word, status) });
  }

  setDateFormat(dateFormat: ImportDateFormat): void {
    this.setState({ dateFormat });
  }

  setDuplicateOption(onDuplicate: DuplicateImportOption): void {
    this.setState({ onDuplicate });
  }

  setCoverSearch(searchesCovers: boolean): void {
    this.setState({ searchesCovers });
  }

  /** The first word that nobody has told the meaning of yet. */
  get openWord(): { kind: "BookType" | "BookStatus"; word: string } | undefined {
    const { bookTypes, statuses } = this.state;
    const open = [
      ...[...bookTypes].map(([word, type]) => ({ kind: "BookType" as const, word, meaning: type })),
      ...[...statuses].map(([word, status]) => ({ kind: "BookStatus" as const, word, meaning: status })),
    ];
    return open.find(({ meaning }) => meaning === null);
  }

  private take(table: ImportTable): void {
    const missing = table.missingColumns(this.source.columns).join(", ");
    if (missing) this.refuse("import.error.notExistingColumns", table, [missing]);
    else if (!table.hasData) this.refuse("import.error.improperDataInImportModel", table);
    else {
      this.setState({
        table,
        covers: new Map(),
        message: "",
        bookTypes: wordsOf(table, "book_type", this.source.bookTypes),
        statuses: wordsOf(table, "status", this.source.statuses),
        dateFormat: detectImportDateFormat(table) ?? this.state.dateFormat,
      });
    }
  }

  private refuse(message: TextKey, table: ImportTable | null = null, args?: string[]): void {
    this.setState({ table, message: translate(message, args) });
  }
}

async function readList(file: File): Promise<{ records: string[][]; pictures: readonly ZipEntry[] }> {
  if (file.size > MOST_BYTES) throw new RangeError(`${file.size} bytes are too many`);
  const text = decodeImportText(new Uint8Array(await file.arrayBuffer()));
  return { records: readCsv(text), pictures: [] };
}

/** The known words, and behind them those of the file that nobody has told the meaning of. */
function wordsOf<T>(table: ImportTable, field: string, known: Readonly<Record<string, T>> = {}): WordMap<T> {
  const words = new Map<string, T | null>(Object.entries(known));
  for (const cell of table.distinctValues(table.columnIndexOf(field))) {
    const word = cell.trim();
    if (word !== "" && !words.has(word)) words.set(word, null);
  }
  return words;
}
