/*
 * Passes each batch of book changes on to four lists of names: authors, translators, illustrators
 * and narrators. All the work happens in the callback given to `followBooks`, and what that
 * returns becomes `dispose`.
 */
import { locate } from "@/platform/locator";
import { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import { BookRepo } from "@/storage/books/BookRepo";
import { AuthorRepo, IllustratorRepo, NarratorRepo, TranslatorRepo } from "@/storage/names/NameRepo";
import { followBooks } from "./followBooks";
import { setNamesOfBooks } from "./setNamesOfBooks";

const FIELDS = ["authors", "translators", "illustrators", "narrators"] as const;

/** Keeps the lists of the people who made the books in step with them. */
export class CreatorBloc {
  readonly dispose: () => Promise<void>;

  constructor(
    books = locate(BookRepo),
    authors = locate(AuthorRepo),
    translators = locate(TranslatorRepo),
    illustrators = locate(IllustratorRepo),
    narrators = locate(NarratorRepo),
    bookEvents = locate(BookEventStreamSwitch),
  ) {
    // The keys must be spelled as in `FIELDS`, since one field name picks both the list here and
    // the names in the book.
    const lists = { authors, translators, illustrators, narrators };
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
