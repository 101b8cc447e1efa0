import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { PublisherRepo } from "@/storage/names/NameRepo";
import { followBooks } from "./followBooks";
import { setNamesOfBooks } from "./setNamesOfBooks";

/** Keeps the list of publishers in step with the books, also while others pause. */
export class PublisherBloc {
  readonly dispose: () => Promise<void>;

  constructor(books = locate(BookRepo), publishers = locate(PublisherRepo)) {
    this.dispose = followBooks(books, (changes) =>
      setNamesOfBooks(publishers, changes, (book) => [book.publisher]),
    );
  }
}
