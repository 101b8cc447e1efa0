import { locate } from "@/platform/locator";
import { combineFiltersAnd } from "../RecordFilter";
import { BookRepo } from "./BookRepo";
import { type BookFilterOptions, buildBookFilters } from "./bookFilters";

export class CountBooksUseCase {
  constructor(private readonly books = locate(BookRepo)) {}

  call(options: BookFilterOptions = {}): Promise<number> {
    return this.books.count(combineFiltersAnd(buildBookFilters(options)));
  }
}
