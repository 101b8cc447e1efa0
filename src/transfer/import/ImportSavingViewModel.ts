import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { DiskFullError } from "@/platform/database";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { disableWakeLock, setWakeLock } from "@/platform/wakeLock";
import { ViewModel } from "@/state/ViewModel";
import { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { RebuildNamesUseCase } from "@/storage/names/rebuildNames";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { translate } from "@/text/texts";
import { BOOKS_AT_ONCE, type DuplicateImportOption, ImportBookSaver } from "./ImportBookSaver";
import { ImportCoverSearch } from "./ImportCoverSearch";
import type { ImportMeanings } from "./ImportRow";
import type { ImportTable } from "./ImportTable";
import { noteImportProgress } from "./importOutcome";
import { readImportedBooks } from "./readImportedBooks";
import type { CsvImportSource } from "./sources/CsvImportSource";

/** How often another saved book is shown. */
const TICK = 500;
/** Up to so many books are shown one after the other, of more only some. */
const MOST_SHOWN = 10;

export interface ImportTask {
  source: CsvImportSource;
  table: ImportTable;
  meanings: ImportMeanings;
  onDuplicate: DuplicateImportOption;
  /** Whether covers are looked for that the file doesn't have. */
  searchesCovers: boolean;
}

export interface ImportSavingState {
  total: number;
  results: readonly KeyedRecord<string, BookModel>[];
  /** How many of the results the reader has been told of. */
  shownCount: number;
  /** The books that he has seen, the latest last. */
  shown: readonly KeyedRecord<string, BookModel>[];
  unreadableRows: number;
  isSaving: boolean;
  /** How many books have no cover, and for how many of them it has been looked. */
  coverless: number;
  coversLookedFor: number;
  /** Why it ended early; empty when it didn't. */
  failure: string;
}

/** Saves the books of a file, and tells how far it has come. */
export class ImportSavingViewModel extends ViewModel<ImportSavingState> {
  constructor(private readonly task: ImportTask) {
    super({
      total: task.table.rows.length,
      results: [],
      shownCount: 0,
      shown: [],
      unreadableRows: 0,
      isSaving: true,
      failure: "",
      coverless: 0,
      coversLookedFor: 0,
    });
  }

  override start(): void {
    const ticks = setInterval(() => this.showNext(), TICK);
    this.own(() => clearInterval(ticks));
    this.own(noteImportProgress(this));
    void this.run();
  }

  /** Whether all is saved, and the reader has been told. */
  get isComplete(): boolean {
    const { isSaving, shownCount, results } = this.state;
    return !isSaving && shownCount === results.length;
  }

  /** When the reader leaves, the books that are being written stay, and the others are left out. */
  private async run(): Promise<void> {
    await setWakeLock(true);
    try {
      await locate(BookEventStreamSwitch).whilePaused(async () => {
        try {
          await locate(MakeLocalBackupUseCase).call("import_rollback_backup", `backup_${Date.now()}.db`);
          // Should the app be ended meanwhile, the next start makes the lists of names anew.
          await locate(PreferencesRepo).setInt("next_reset_tags_ts", 0);
          await this.saveAll();
        } finally {
          await locate(RebuildNamesUseCase).call({ notify: true });
        }
      });
    } catch (error) {
      logError("The import ended early", error);
      const reason = error instanceof DiskFullError ? "navigation.diskFull" : "navigation.workFailed";
      this.setState({ failure: translate(reason) });
    } finally {
      this.setState({ isSaving: false });
      await disableWakeLock();
    }
    if (this.task.searchesCovers) await this.searchCovers();
  }

  /** The books are on the shelf by now, so the reader may leave, and ends it. */
  private async searchCovers(): Promise<void> {
    const saved = new Map(this.state.results.map((book) => [book.key, book]));
    const coverless = [...saved.values()].filter(({ value }) => value.image === "");
    this.setState({ coverless: coverless.length });
    await new ImportCoverSearch(this.task.source.coverLanguage).run(
      coverless,
      () => this.setState({ coversLookedFor: this.state.coversLookedFor + 1 }),
      () => this.isActive,
    );
    this.setState({ coverless: 0 });
  }

  private async saveAll(): Promise<void> {
    const { table, source, meanings, onDuplicate } = this.task;
    const { books, unreadableRows } = readImportedBooks(table, source, meanings);
    this.setState({ total: books.length, unreadableRows });
    const saver = new ImportBookSaver(onDuplicate);
    for (let next = 0; next < books.length && this.isActive; next += BOOKS_AT_ONCE) {
      const saved = await saver.save(books.slice(next, next + BOOKS_AT_ONCE));
      this.setState({ results: [...this.state.results, ...saved] });
    }
  }

  private showNext(): void {
    const { total, results, shownCount, shown } = this.state;
    if (shownCount === results.length) return;
    const count = total > MOST_SHOWN ? results.length : shownCount + 1;
    this.setState({ shownCount: count, shown: [...shown, results[count - 1]!] });
  }
}
