import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { greater } from "../RecordFilter";
import { BookRepo } from "./BookRepo";
import { UpdateBookUseCase } from "./UpdateBookUseCase";

/** Looks at the rentals whose due day has passed since the last time. */
export class RefreshReturnDueDatesUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly updateBook = locate(UpdateBookUseCase),
  ) {}

  async call(autoReturn: boolean): Promise<void> {
    const candidates = await this.books.find({ filter: greater("nearest_return_due_date", 0) });
    for (const { key, value } of candidates) {
      if (value.rentals.some((rental) => rental.isOverdue() && !rental.hasChangedReturnedAt))
        await this.updateBook.change(key, (book) => lookAt(book, autoReturn));
    }
  }
}

function lookAt(book: BookModel, autoReturn: boolean): void {
  for (const rental of book.rentals) rental.lookAtOverdue(autoReturn);
  book.refreshNearestReturnDue();
}
