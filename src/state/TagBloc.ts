/*
 * Hands followBooks a handler that splits the tags of changed books into words for the tag repo;
 * what followBooks returns becomes dispose.
 */
import { splitWords } from "@/model/words";
import { locate } from "@/platform/locator";
import { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import { BookRepo } from "@/storage/books/BookRepo";
import { MergeDuplicateTagsUseCase } from "@/storage/names/MergeDuplicateTagsUseCase";
import { TagRepo } from "@/storage/names/NameRepo";
import { followBooks } from "./followBooks";
import { setNamesOfBooks } from "./setNamesOfBooks";

/** Keeps the list of tags in step with the books. */
export class TagBloc {
  readonly dispose: () => Promise<void>;

  constructor(
    books = locate(BookRepo),
    tags = locate(TagRepo),
    mergeDuplicateTags = locate(MergeDuplicateTagsUseCase),
    bookEvents = locate(BookEventStreamSwitch),
  ) {
    this.dispose = followBooks(
      books,
      async (changes) => {
        await setNamesOfBooks(tags, changes, (book) => splitWords(book.tags));
        // Waits until the names are written. A batch of deletions alone skips the merge, while one
        // deletion beside one update still leads to it.
        if (changes.some(({ type }) => type !== "delete")) await mergeDuplicateTags.call();
      },
      bookEvents,
    );
  }
}
