import { locate } from "@/platform/locator";
import { inList } from "../RecordFilter";
import { BookRepo } from "./BookRepo";
import { DeleteBookUseCase } from "./DeleteBookUseCase";

const AT_ONCE = 50;

/** Deletes as many books as the reader likes, some at a time. After a failure the rest is still there. */
export class DeleteBooksUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly deleteBook = locate(DeleteBookUseCase),
  ) {}

  /** `onGone` hears how many of them are gone by now. */
  async call(keys: readonly string[], onGone: (count: number) => void): Promise<void> {
    for (let gone = 0; gone < keys.length; ) {
      const next = keys.slice(gone, gone + AT_ONCE);
      await this.deleteBook.call(...(await this.books.find({ filter: inList("_key", next) })));
      gone += next.length;
      onGone(gone);
    }
  }
}
