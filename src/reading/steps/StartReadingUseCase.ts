import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { ChangeBookWithNotesUseCase } from "@/storage/books/ChangeBookWithNotesUseCase";

type ReadingForm = Pick<BookModel, "bookType" | "pageType" | "totalPage" | "realTotalPage">;

interface ReadingStart extends Partial<ReadingForm> {
  /** Now, when not given. */
  start?: number;
}

/** Begins a reading, the first or another one. The book takes on the form in which it is read now. */
export class StartReadingUseCase {
  constructor(private readonly changeBook = locate(ChangeBookWithNotesUseCase)) {}

  /** Null when the book is gone. */
  async call(bookKey: string, { start, ...form }: ReadingStart = {}): Promise<BookEntry | null> {
    const { book } = await this.changeBook.call(bookKey, (book) => {
      Object.assign(book, form, { curPage: 0 });
      book.newRead("READING", start);
    });
    return book;
  }
}
