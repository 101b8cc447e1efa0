import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { AttachSeriesToBooksUseCase } from "./AttachSeriesToBooksUseCase";
import { BookRepo } from "./BookRepo";

export class GetBookByKeyUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly attachSeries = locate(AttachSeriesToBooksUseCase),
  ) {}

  async call(key: string): Promise<BookEntry | null> {
    const book = await this.books.get(key);
    if (book) await this.attachSeries.call([book]);
    return book;
  }
}
