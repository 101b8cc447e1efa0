import { shelfQueries } from "@/books/shelf/shelfQueries";
import { ShelfCardViewModel } from "./ShelfCardViewModel";

/** How close to the last loaded book the reader comes before more are loaded. */
const NEAR = 5;

/** The books that the reader can leaf through on the home page. */
export class ReadingBooksListViewModel extends ShelfCardViewModel {
  constructor() {
    super(shelfQueries.reading, 10);
  }

  override start(): void {
    // Each tells on which day of its reading this is.
    this.followReadingDay();
    super.start();
  }

  /** The reader has come to the book at this place. */
  async showBook(place: number): Promise<void> {
    const { books, count } = this.state;
    if (place < books.length - NEAR || books.length >= (count ?? 0)) return;
    this.limit = 2 * books.length;
    await this.reload();
  }

  protected override async reload(): Promise<void> {
    await super.reload();
    // The rest of the page waits for it, and must not wait for ever.
    if (this.state.count === null) this.setState({ count: 0 });
  }
}
