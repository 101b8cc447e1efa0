import type { BookType } from "@/model/books/BookType";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { logError } from "@/platform/log";
import { pickFile } from "@/platform/pickFile";
import { CheckLock } from "@/state/CheckLock";
import { ViewModel } from "@/state/ViewModel";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { decodeImportText } from "./decodeImportText";
import type { DuplicateImportOption } from "./ImportBookSaver";
import { detectImportDateFormat, type ImportDateFormat } from "./ImportDateFormat";
import type { WordMap } from "./ImportRow";
import { ImportTable } from "./ImportTable";
import { readCsv } from "./readCsv";
import { readWorkbook } from "./readWorkbook";
import type { CsvImportSource } from "./sources/CsvImportSource";

const MOST_BYTES = 64 * 2 ** 20;

export interface ImportSettingsState {
  /** Whoever needs a sample first sees how a table has to look. */
  isFileAskedFor: boolean;
  /** The file that was chosen last. */
  table: ImportTable | null;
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
      isFileAskedFor: source.sampleFile === undefined,
      table: null,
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

  goOnFromSample(): void {
    this.setState({ isFileAskedFor: true });
  }

  pickFile(): Promise<File | undefined> {
    return CheckLock.instance.suspendWhile(() => pickFile());
  }

  async load(file: File | undefined): Promise<void> {
    if (!file) return this.refuse("import.error.noImportModel");
    const { isWorkbook, columns } = this.source;
    if (!file.name.endsWith(isWorkbook ? "xlsx" : "csv")) {
      return this.refuse(isWorkbook ? "import.error.noWorkbook" : "import.error.extensionNotMatched");
    }
    try {
      if (file.size > MOST_BYTES) throw new RangeError(`${file.size} bytes are too many`);
      const bytes = new Uint8Array(await file.arrayBuffer());
      const records = isWorkbook ? readWorkbook(bytes) : readCsv(decodeImportText(bytes));
      this.take(new ImportTable(records, columns, file.name));
    } catch (error) {
      logError("The file can't be read", error);
      this.refuse("import.error.noImportModel");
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

  /** What is still to be said; empty when nothing is. */
  openQuestion(): string {
    if ([...this.state.bookTypes.values()].includes(null)) return translate("import.error.selectAllBookType");
    if ([...this.state.statuses.values()].includes(null))
      return translate("import.error.selectAllBookStatus");
    return "";
  }

  private take(table: ImportTable): void {
    const missing = table.missingColumns().join(", ");
    if (missing) this.refuse("import.error.notExistingColumns", table, [missing]);
    else if (!table.hasData) this.refuse("import.error.improperDataInImportModel", table);
    else {
      this.setState({
        table,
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

/** The known words, and behind them those of the file that nobody has told the meaning of. */
function wordsOf<T>(table: ImportTable, field: string, known: Readonly<Record<string, T>> = {}): WordMap<T> {
  const words = new Map<string, T | null>(Object.entries(known));
  for (const cell of table.distinctValues(table.columnIndexOf(field))) {
    const word = cell.trim();
    if (word !== "" && !words.has(word)) words.set(word, null);
  }
  return words;
}
