import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { ViewModel } from "@/state/ViewModel";
import { BookExporter } from "./BookExporter";
import { type ExportOptionsModel, LoadExportOptionsUseCase, SaveExportOptionsUseCase } from "./exportOptions";

/** What the reader takes along, and how. Each choice is kept for the next time. */
export class BookExportViewModel extends ViewModel<{ options: ExportOptionsModel | null }> {
  constructor(
    /** The whole shelf when not given. */
    private readonly books: readonly KeyedRecord<string, BookModel>[] | undefined,
  ) {
    super({ options: null });
  }

  /** It always holds the whole shelf. */
  get isDatabaseOffered(): boolean {
    return this.books === undefined;
  }

  override start(): void {
    void this.latest(
      "options",
      () => new LoadExportOptionsUseCase().call(),
      (options) => {
        const isOffered = options.fileFormat !== "db" || this.isDatabaseOffered;
        this.setState({ options: isOffered ? options : { ...options, fileFormat: "txt" } });
      },
    );
  }

  change(change: Partial<ExportOptionsModel>): void {
    const options = { ...this.state.options!, ...change };
    this.setState({ options });
    void new SaveExportOptionsUseCase().call(options);
  }

  export(): Promise<boolean | undefined> {
    return new BookExporter().export(this.state.options!, this.books);
  }
}
