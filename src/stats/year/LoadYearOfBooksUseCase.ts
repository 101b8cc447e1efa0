import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { AttachSeriesToBooksUseCase } from "@/storage/books/AttachSeriesToBooksUseCase";
import { booksOn } from "@/storage/books/BookDayRepo";
import { BookRepo } from "@/storage/books/BookRepo";

/** The books that were read, finished, bought or borrowed in a year. A page reads them once, for all of its figures. */
export class LoadYearOfBooksUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly attachSeries = locate(AttachSeriesToBooksUseCase),
  ) {}

  async call(year: number): Promise<BookEntry[]> {
    // What was read after midnight belongs to the last day of the year before, but its time to this year.
    const days = { from: `${year - 1}-12-31`, to: `${year}-12-31` };
    const filter = booksOn(["read", "touched", "done", "bought", "lent"], days);
    return this.attachSeries.call(await this.books.find({ filter }));
  }
}
