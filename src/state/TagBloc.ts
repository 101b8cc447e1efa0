import { splitWords } from "@/model/words";
import type { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import type { BookRepo } from "@/storage/books/BookRepo";
import type { MergeDuplicateTagsUseCase } from "@/storage/names/MergeDuplicateTagsUseCase";
import type { TagRepo } from "@/storage/names/NameRepo";
import { followBooks } from "./followBooks";
import { setNamesOfBooks } from "./setNamesOfBooks";

/** Keeps the list of tags in step with the books. */
export class TagBloc {
  readonly dispose: () => Promise<void>;

  constructor(
    books: BookRepo,
    tags: TagRepo,
    mergeDuplicateTags: MergeDuplicateTagsUseCase,
    bookEvents: BookEventStreamSwitch,
  ) {
    this.dispose = followBooks(
      books,
      async (changes) => {
        await setNamesOfBooks(tags, changes, (book) => splitWords(book.tags));
        if (changes.some(({ type }) => type !== "delete")) await mergeDuplicateTags.call();
      },
      bookEvents,
    );
  }
}
