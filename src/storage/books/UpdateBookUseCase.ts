import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import type { Edit, SaveOptions } from "../SyncingRepo";
import { BookRepo } from "./BookRepo";
import { TouchBookGroupsUseCase } from "./TouchBookGroupsUseCase";

interface UpdateBookOptions extends SaveOptions {
  touchGroups?: boolean;
}

export class UpdateBookUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly touchBookGroups = locate(TouchBookGroupsUseCase),
  ) {}

  /** Stores a whole book: in the place of the stored one, or as a new one. */
  async call(
    book: BookEntry,
    { touchGroups = true, ...options }: UpdateBookOptions = {},
  ): Promise<BookEntry> {
    await this.books.save(book, options);
    if (touchGroups) await this.touchBookGroups.call(book.value);
    return book;
  }

  /**
   * Changes a book as it is stored at this moment. For pages that have shown it for a while: another device or a
   * running timer may have changed it since. Null when the book is gone.
   */
  async change(
    key: string,
    edit: Edit<BookModel>,
    { touchGroups = true, ...options }: UpdateBookOptions = {},
  ): Promise<BookEntry | null> {
    const book = await this.books.change(key, edit, options);
    if (book && touchGroups) await this.touchBookGroups.call(book.value);
    return book;
  }

  /** The same for many books: all of them are changed, or none. Answers with those that were. */
  async changeAll(keys: readonly string[], edit: Edit<BookModel>): Promise<BookEntry[]> {
    const books = await this.books.changeAll(keys, edit);
    await this.touchBookGroups.call(...books.map(({ value }) => value));
    return books;
  }
}
