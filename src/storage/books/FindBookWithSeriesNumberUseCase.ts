import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { combineFiltersAnd, equals, notEquals } from "../RecordFilter";
import { BookRepo } from "./BookRepo";

/** Finds the book that has a number in a series already. */
export class FindBookWithSeriesNumberUseCase {
  constructor(private readonly books = locate(BookRepo)) {}

  /** Leaves the book aside that is to get the number. */
  async call(
    seriesKey: string,
    number: number,
    bookKey: string | null,
  ): Promise<KeyedRecord<string, BookModel> | undefined> {
    const filter = combineFiltersAnd([
      equals("series_key", seriesKey),
      equals("series_number", number),
      notEquals("_key", bookKey),
    ]);
    const [book] = await this.books.find({ filter, limit: 1 });
    return book;
  }
}
