import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { SearchLanguage } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { FindCoverUseCase } from "@/search/cover/FindCoverUseCase";
import { defaultSearchSites } from "@/search/stores/defaultSearchSites";
import { SettingsBloc } from "@/state/SettingsBloc";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";

type BookEntry = KeyedRecord<string, BookModel>;

const MOST_AT_ONCE = 5;
/** So many in a row without any answer: there is no network, or the stores have had enough. */
const MOST_SILENCES = 10;

/** Gives the books that have no cover the one that the book stores have. Everything else about them stays. */
export class ImportCoverSearch {
  private silences = 0;

  constructor(
    /** Of the book stores that are asked; the reader's own when not given. */
    private readonly language?: SearchLanguage,
    private readonly findCover = locate(FindCoverUseCase),
    private readonly updateBook = locate(UpdateBookUseCase),
  ) {}

  /** Looks for all of them, until `goesOn` says no. */
  async run(books: readonly BookEntry[], onLooked: () => void, goesOn: () => boolean): Promise<void> {
    const waiting = books.toReversed();
    const lookForNext = async () => {
      while (goesOn() && this.silences < MOST_SILENCES) {
        const book = waiting.pop();
        if (!book) return;
        await this.look(book);
        onLooked();
      }
    };
    await Promise.all(Array.from({ length: MOST_AT_ONCE }, lookForNext));
  }

  private async look({ key, value }: BookEntry): Promise<void> {
    const { searchBookLanguage, searchBookType, useAdultFilter } = locate(SettingsBloc).settings;
    const sites = defaultSearchSites(this.language ?? searchBookLanguage, searchBookType);
    try {
      const found = await this.findCover.call(value, sites, useAdultFilter);
      this.silences = 0;
      const image = found?.detailImage || found?.image;
      if (!image) return;
      await this.updateBook.change(key, (book) => {
        book.image ||= image;
      });
      value.image = image;
    } catch (error) {
      this.silences++;
      logError("A cover can't be looked for", error);
    }
  }
}
