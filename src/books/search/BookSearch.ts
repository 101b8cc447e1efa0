import { isSameValue } from "@/model/isSameValue";
import { TypedQuery } from "@/state/TypedQuery";
import { ViewModel } from "@/state/ViewModel";
import { BookListLoader } from "../shelf/BookListLoader";
import type { BookQuery } from "../shelf/BookQuery";
import { type BookFilter, everyBook } from "./BookFilter";

const TYPING_PAUSE = 500;

/** A search in a list of the reader's books. It begins with the whole list. */
export class BookSearch extends ViewModel<BookFilter> {
  readonly books: BookListLoader;
  readonly typed = new TypedQuery(TYPING_PAUSE, () => this.books.restart());

  constructor(private readonly list: BookQuery) {
    super({ ...everyBook, ...(list.statuses && { statuses: list.statuses }) });
    this.books = new BookListLoader(() => this.query());
  }

  override start(): void {
    this.books.start();
    this.own(() => this.books.dispose());
    this.own(() => this.typed.cancel());
  }

  /** Why a list without books is empty, where it isn't the words. */
  readonly emptyReason = (): "start" | "filtered" | undefined => {
    const { statuses, bookTypes } = this.state;
    if (statuses.length < (this.list.statuses ?? everyBook.statuses).length) return "filtered";
    if (bookTypes.length < everyBook.bookTypes.length) return "filtered";
    return this.typed.text === "" ? "start" : undefined;
  };

  filter(filter: BookFilter): void {
    if (isSameValue(filter, this.state)) return;
    this.setState(filter);
    void this.books.restart();
  }

  private query(): BookQuery {
    const { statuses, bookTypes } = this.state;
    // The list's own rule about finished books goes with its status.
    const isOwnStatus = isSameValue(statuses, this.list.statuses);
    return {
      ...this.list,
      includeDoneBooks: isOwnStatus ? this.list.includeDoneBooks : true,
      query: this.typed.text,
      statuses: statuses.length < everyBook.statuses.length ? statuses : [],
      bookTypes: bookTypes.length < everyBook.bookTypes.length ? bookTypes : [],
    };
  }
}
