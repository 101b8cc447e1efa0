import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { combineFiltersAnd, equals, notEquals } from "../RecordFilter";
import { BookRepo } from "./BookRepo";

/** Finds the book that has a number in a series already. */
export class FindBookWithSeriesNumberUseCase {
  constructor(private readonly books = locate(BookRepo)) {}

  /** Leaves the book aside that is to get the number. */
  async call(seriesKey: string, number: number, bookKey: string | null): Promise<BookEntry | undefined> {
    const filter = combineFiltersAnd([
      equals("series_key", seriesKey),
      equals("series_number", number),
      notEquals("_key", bookKey),
    ]);
    const [book] = await this.books.find({ filter, limit: 1 });
    return book;
  }
}
