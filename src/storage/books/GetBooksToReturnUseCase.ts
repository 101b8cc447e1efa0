import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { greater } from "../RecordFilter";
import { BookRepo } from "./BookRepo";

/** The borrowed books that are still here. */
export class GetBooksToReturnUseCase {
  constructor(private readonly books = locate(BookRepo)) {}

  async call(): Promise<BookEntry[]> {
    const books = await this.books.find({ filter: greater("nearest_return_due_date", 0) });
    return books.filter(({ value }) => value.rentals.some((rental) => rental.isToReturn()));
  }
}
