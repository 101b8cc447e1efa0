import { type BookQuery, sortedQuery } from "@/books/shelf/BookQuery";
import type { BookEntry } from "@/model/books/BookEntry";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { CountBooksUseCase } from "@/storage/books/CountBooksUseCase";
import { GetBooksUseCase } from "@/storage/books/GetBooksUseCase";

export interface ShelfCardState {
  /** The first ones of the shelf, in its order. */
  books: readonly BookEntry[];
  /** Of all of them; null until it is known. */
  count: number | null;
}

/** One list of the shelf, as its card on the home page sums it up. */
export class ShelfCardViewModel extends SummaryViewModel<ShelfCardState> {
  constructor(
    private readonly queryOf: (settings: SettingsModel) => BookQuery,
    /** How many books the card shows. */
    protected limit = 0,
  ) {
    super({ books: [], count: null });
  }

  override start(): void {
    this.follow(locate(BookRepo).changes);
    this.followSettings(() => sortedQuery(this.queryOf));
    super.start();
  }

  protected async load(): Promise<ShelfCardState> {
    const query = sortedQuery(this.queryOf);
    const [books, count] = await Promise.all([
      this.limit > 0 ? locate(GetBooksUseCase).call({ ...query, limit: this.limit }) : [],
      locate(CountBooksUseCase).call(query),
    ]);
    return { books, count };
  }
}
