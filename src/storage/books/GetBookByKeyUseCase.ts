import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { AttachSeriesToBooksUseCase } from "./AttachSeriesToBooksUseCase";
import type { BookRepo } from "./BookRepo";

export class GetBookByKeyUseCase {
  constructor(
    private readonly books: BookRepo,
    private readonly attachSeries: AttachSeriesToBooksUseCase,
  ) {}

  async call(key: string): Promise<KeyedRecord<string, BookModel> | null> {
    const book = await this.books.get(key);
    if (book) await this.attachSeries.call([book]);
    return book;
  }
}
