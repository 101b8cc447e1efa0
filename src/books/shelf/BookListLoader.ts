import { isSameValue } from "@/model/isSameValue";
import type { SettingsModel } from "@/model/SettingsModel";
import { locate } from "@/state/locator";
import { PagedListLoader } from "@/state/PagedListLoader";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { bookSortOfKey } from "@/storage/books/BookSort";
import type { BookFilterOptions } from "@/storage/books/bookFilters";
import { CountBooksUseCase } from "@/storage/books/CountBooksUseCase";
import { GetBooksUseCase } from "@/storage/books/GetBooksUseCase";
import type { BookEntry } from "../items/BookItemLook";

/** Which books a list has, and in which order. */
export interface BookQuery extends BookFilterOptions {
  sortKey: string;
}

/** A list of the reader's books, in step with the books and with the settings that its query depends on. */
export class BookListLoader extends PagedListLoader<BookEntry> {
  private asked: BookQuery;

  constructor(private readonly queryOf: (settings: SettingsModel) => BookQuery) {
    const { settings } = locate(SettingsBloc);
    super({
      load: ({ keys: asked, ...page }) => {
        const { sortKey, keys: own, ...filter } = queryOf(settings);
        const sort = bookSortOfKey(sortKey, settings.isNameFirst);
        const keys = own && asked ? asked.filter((key) => own.includes(key)) : (asked ?? own);
        return locate(GetBooksUseCase).call({ ...filter, ...page, keys, sort });
      },
      count: () => locate(CountBooksUseCase).call(queryOf(settings)),
      changes: locate(BookRepo).changes,
    });
    this.asked = queryOf(settings);
  }

  override start(): void {
    super.start();
    this.own(locate(SettingsBloc).stream.listen(({ settings }) => this.ask(this.queryOf(settings))));
    // A book that was finished or given up, now or at another time than was noted, has another place.
    this.own(locate(BookRepo).readEndEvents.listen(() => this.reloadSoon()));
  }

  private ask(query: BookQuery): void {
    const before = this.asked;
    this.asked = query;
    if (query.sortKey !== before.sortKey) void this.restart();
    else if (!isSameValue(query, before)) void this.reload();
  }
}
