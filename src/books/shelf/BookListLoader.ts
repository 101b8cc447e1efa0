import type { BookEntry } from "@/model/books/BookEntry";
import { isSameValue } from "@/model/isSameValue";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { locate } from "@/platform/locator";
import { followSettings } from "@/state/followSettings";
import { PagedListLoader } from "@/state/PagedListLoader";
import { BookRepo } from "@/storage/books/BookRepo";
import { CountBooksUseCase } from "@/storage/books/CountBooksUseCase";
import { GetBooksUseCase } from "@/storage/books/GetBooksUseCase";

import { type BookQuery, sortedQuery } from "./BookQuery";

/** A list of the reader's books, in step with the books and with the settings that its query depends on. */
export class BookListLoader extends PagedListLoader<BookEntry> {
  constructor(private readonly queryOf: (settings: SettingsModel) => BookQuery) {
    const query = () => sortedQuery(queryOf);
    super({
      load: ({ keys: asked, ...page }) => {
        const { keys: own, ...list } = query();
        const keys = own && asked ? asked.filter((key) => own.includes(key)) : (asked ?? own);
        return locate(GetBooksUseCase).call({ ...list, ...page, keys });
      },
      count: () => locate(CountBooksUseCase).call(query()),
      changes: locate(BookRepo).changes,
    });
  }

  override start(): void {
    super.start();
    this.own(
      followSettings(
        () => sortedQuery(this.queryOf),
        (now, before) => (isSameValue(now.sort, before.sort) ? this.reload() : this.restart()),
      ),
    );
    // A book that was finished or given up, now or at another time than was noted, has another place.
    this.own(locate(BookRepo).readEndEvents.listen(() => this.reloadSoon()));
  }
}
