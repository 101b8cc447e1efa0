import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { type Edit, type SaveOptions, UNCHANGED } from "../SyncingRepo";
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
    await this.books.save(
      book,
      touchGroups ? this.touchBookGroups.along(() => [book.value], options) : options,
    );
    return book;
  }

  /**
   * Changes a book as it is stored at this moment. For pages that have shown it for a while: another device or a
   * running timer may have changed it since. Null when the book is gone.
   */
  change(
    key: string,
    edit: Edit<BookModel>,
    { touchGroups = true, ...options }: UpdateBookOptions = {},
  ): Promise<BookEntry | null> {
    if (!touchGroups) return this.books.change(key, edit, options);
    const changed: BookModel[] = [];
    const editAndNote: Edit<BookModel> = (book, stored) => {
      changed.push(book);
      return edit(book, stored);
    };
    return this.books.change(
      key,
      editAndNote,
      this.touchBookGroups.along(() => changed, options),
    );
  }

  /** The same for many books: all of them are changed, or none. Answers with those that were. */
  changeAll(keys: readonly string[], edit: Edit<BookModel>): Promise<BookEntry[]> {
    const changed: BookModel[] = [];
    const editAndNote: Edit<BookModel> = async (book, stored) => {
      const answer = await edit(book, stored);
      if (answer !== UNCHANGED) changed.push(book);
      return answer;
    };
    return this.books.changeAll(
      keys,
      editAndNote,
      this.touchBookGroups.along(() => changed, {}),
    );
  }
}
