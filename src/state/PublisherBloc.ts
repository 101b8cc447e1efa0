import type { BookRepo } from "@/storage/books/BookRepo";
import type { PublisherRepo } from "@/storage/names/NameRepo";
import { followBooks } from "./followBooks";
import { setNamesOfBook } from "./setNamesOfBook";

/** Keeps the list of publishers in step with the books, also while others pause. */
export class PublisherBloc {
  readonly dispose: () => Promise<void>;

  constructor(books: BookRepo, publishers: PublisherRepo) {
    this.dispose = followBooks(books, async ({ type, record }) => {
      if (record)
        await setNamesOfBook(publishers, record.key, type === "delete" ? [] : [record.value.publisher]);
    });
  }
}
