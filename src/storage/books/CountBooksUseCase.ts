import { combineFiltersAnd } from "../RecordFilter";
import type { BookRepo } from "./BookRepo";
import { type BookFilterOptions, buildBookFilters } from "./bookFilters";

export class CountBooksUseCase {
  constructor(private readonly books: BookRepo) {}

  call(options: BookFilterOptions = {}): Promise<number> {
    return this.books.count(combineFiltersAnd(buildBookFilters(options)));
  }
}
