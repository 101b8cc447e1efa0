import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import type { CollectionModel } from "@/model/groups/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { joinWords, splitWords } from "@/model/words";
import { listenVisibility } from "@/platform/appVisibility";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { followDay } from "@/state/followDay";
import { ViewModel } from "@/state/ViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { DeleteBookUseCase } from "@/storage/books/DeleteBookUseCase";
import { GetBookByKeyUseCase } from "@/storage/books/GetBookByKeyUseCase";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { SeriesRepo } from "@/storage/groups/SeriesRepo";
import { RemoveMissingCollectionKeysUseCase } from "../collections/RemoveMissingCollectionKeysUseCase";
import { withSharedChange } from "../selection/sharedElements";

interface BookDetailState {
  /** As it is stored, with its series. Undefined until it was read, null when it is not on the shelf. */
  book?: BookEntry | null;
  /** In the order in which the book names them. */
  collections: readonly KeyedRecord<string, CollectionModel>[];
  /** Why nothing can be shown. */
  failure?: unknown;
}

/** One book with its groups, as they change. */
export class BookDetailViewModel extends ViewModel<BookDetailState> {
  /** `onDeleted` is called when somebody deletes the book while it is shown. */
  constructor(
    private readonly bookKey: string,
    private readonly onDeleted: (book: BookModel) => void,
  ) {
    super({ collections: [] });
  }

  override start(): void {
    const books = locate(BookRepo);
    this.own(
      books.changes.listen(({ type, record }) => {
        if (record && record.key !== this.bookKey) return;
        if (record && type === "delete") this.onDeleted(record.value);
        else this.reload();
      }),
    );
    for (const groups of [locate(CollectionRepo), locate(SeriesRepo)]) {
      this.own(groups.changes.listen(() => this.reload()));
    }
    // The days of the reading are counted, and those until a loan is due.
    this.own(followDay(() => this.reload()));
    this.own(listenVisibility((isVisible) => isVisible && this.reload()));
    this.reload();
  }

  /** For a page that was opened from here and may have changed the book without a word. */
  async reload(): Promise<void> {
    try {
      await this.latest(
        "book",
        () => this.load(),
        (loaded) => this.setState(loaded),
      );
    } catch (error) {
      logError(`The book ${this.bookKey} can't be read`, error);
      // What is shown stays.
      if (!this.state.book) this.setState({ failure: error });
    }
  }

  /** Answers whether the book is on the wish list now. */
  async toggleWishlist(): Promise<boolean> {
    const saved = await locate(UpdateBookUseCase).change(this.bookKey, (book) => {
      book.wishlist = !book.wishlist;
    });
    return saved?.value.wishlist ?? false;
  }

  /** Takes what the reader saw, too: tags that another device gave the book meanwhile stay. */
  async setTags(tags: string, seen: string): Promise<void> {
    await locate(UpdateBookUseCase).change(this.bookKey, (book) => {
      book.tags = joinWords(withSharedChange(splitWords(book.tags), splitWords(seen), splitWords(tags)));
    });
  }

  /** The same for the keys of collections. */
  async setCollections(keys: readonly string[], seen: readonly string[]): Promise<void> {
    await locate(UpdateBookUseCase).change(this.bookKey, (book) => {
      book.collectionKeys = withSharedChange(book.collectionKeys, seen, keys);
    });
  }

  async delete(): Promise<void> {
    const book = await locate(BookRepo).get(this.bookKey);
    if (book) await locate(DeleteBookUseCase).call(book);
  }

  private async load(): Promise<Pick<BookDetailState, "book" | "collections">> {
    const book = await locate(GetBookByKeyUseCase).call(this.bookKey);
    return { book, collections: book ? await locate(RemoveMissingCollectionKeysUseCase).call(book) : [] };
  }
}
