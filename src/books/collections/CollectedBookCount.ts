import { logError } from "@/platform/log";
import { Debouncer } from "@/state/Debouncer";
import { locate } from "@/state/locator";
import { ViewModel } from "@/state/ViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { CollectionsWithBooksUseCase } from "@/storage/groups/GroupsWithBooksUseCase";

const QUIET_TIME = 100;

/** How many books are in any collection; null until that is known. */
export class CollectedBookCount extends ViewModel<{ bookCount: number | null }> {
  private readonly counting = new Debouncer<void>(QUIET_TIME, () => this.count());

  constructor() {
    super({ bookCount: null });
  }

  override start(): void {
    this.own(locate(BookRepo).changes.listen(() => this.counting.trigger()));
    this.own(() => this.counting.cancel());
    void this.count();
  }

  private async count(): Promise<void> {
    const countBooks = () => locate(CollectionsWithBooksUseCase).countBooks();
    await this.latest("count", countBooks, (bookCount) => this.setState({ bookCount })).catch((error) =>
      logError("The books in collections could not be counted", error),
    );
  }
}
