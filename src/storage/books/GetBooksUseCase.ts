import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { AttachSeriesToBooksUseCase } from "./AttachSeriesToBooksUseCase";
import { BookRepo } from "./BookRepo";
import type { BookSort } from "./BookSort";
import { type BookFilterOptions, buildBookFilters } from "./bookFilters";

interface BookListOptions extends BookFilterOptions {
  sort: BookSort;
  /** The last book of the page before. */
  after?: BookEntry;
  limit?: number;
}

/** One page of a shelf or of a search in the reader's own books. */
export class GetBooksUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly attachSeries = locate(AttachSeriesToBooksUseCase),
  ) {}

  async call({ sort, after, limit, ...options }: BookListOptions): Promise<BookEntry[]> {
    const filters = buildBookFilters(options);
    return this.attachSeries.call(await this.books.findSorted({ filters, sort, after, limit }));
  }
}
