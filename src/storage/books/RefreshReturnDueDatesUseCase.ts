import type { BookModel } from "@/model/BookModel";
import type { RentalModel } from "@/model/RentalModel";
import { greater } from "../RecordFilter";
import type { BookRepo } from "./BookRepo";
import type { UpdateBookUseCase } from "./UpdateBookUseCase";

/**
 * Looks once at each rental whose due day has passed. With automatic return, it counts as returned on that day;
 * without, it stays out, also when the reader switches automatic return on later.
 */
export class RefreshReturnDueDatesUseCase {
  constructor(
    private readonly books: BookRepo,
    private readonly updateBook: UpdateBookUseCase,
  ) {}

  async call(autoReturn: boolean): Promise<void> {
    const candidates = await this.books.find({ filter: greater("nearest_return_due_date", 0) });
    for (const { key, value } of candidates) {
      if (newlyOverdue(value).length > 0)
        await this.updateBook.change(key, (book) => lookAt(book, autoReturn));
    }
  }
}

function newlyOverdue(book: BookModel): RentalModel[] {
  return book.rentals.filter((rental) => rental.isOverdue() && !rental.hasChangedReturnedAt);
}

function lookAt(book: BookModel, autoReturn: boolean): void {
  for (const rental of newlyOverdue(book)) {
    if (autoReturn) rental.returnedAt = rental.dueDate().getTime();
    rental.hasChangedReturnedAt = true;
  }
  book.refreshNearestReturnDue();
}
