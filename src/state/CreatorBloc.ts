import type { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import type { BookRepo } from "@/storage/books/BookRepo";
import type { NameRepo } from "@/storage/names/NameRepo";
import { followBooks } from "./followBooks";
import { setNamesOfBooks } from "./setNamesOfBooks";

const FIELDS = ["authors", "translators", "illustrators", "narrators"] as const;

/** Keeps the lists of the people who made the books in step with them. */
export class CreatorBloc {
  readonly dispose: () => Promise<void>;

  constructor(
    books: BookRepo,
    lists: Record<(typeof FIELDS)[number], NameRepo>,
    bookEvents: BookEventStreamSwitch,
  ) {
    this.dispose = followBooks(
      books,
      async (changes) => {
        await Promise.all(
          FIELDS.map((field) => setNamesOfBooks(lists[field], changes, (book) => book[field])),
        );
      },
      bookEvents,
    );
  }
}
