import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { AttachSeriesToBooksUseCase } from "./AttachSeriesToBooksUseCase";
import { BookRepo } from "./BookRepo";

export class GetBookByKeyUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly attachSeries = locate(AttachSeriesToBooksUseCase),
  ) {}

  async call(key: string): Promise<KeyedRecord<string, BookModel> | null> {
    const book = await this.books.get(key);
    if (book) await this.attachSeries.call([book]);
    return book;
  }
}
