import type { BookRepo } from "./BookRepo";
import type { DeleteBookUseCase } from "./DeleteBookUseCase";

/** Deletes books one after the other. After a failure the rest is still there. */
export class DeleteBooksUseCase {
  constructor(
    private readonly books: BookRepo,
    private readonly deleteBook: DeleteBookUseCase,
  ) {}

  /** `onGone` hears how many are gone, after each of them. */
  async call(keys: readonly string[], onGone: (count: number) => void): Promise<void> {
    for (const [index, key] of keys.entries()) {
      const book = await this.books.get(key);
      if (book) await this.deleteBook.call(book);
      onGone(index + 1);
    }
  }
}
