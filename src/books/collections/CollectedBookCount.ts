import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { CollectionsWithBooksUseCase } from "@/storage/groups/GroupsWithBooksUseCase";

/** How many books are in any collection; null until that is known. */
export class CollectedBookCount extends SummaryViewModel<{ bookCount: number | null }> {
  constructor() {
    super({ bookCount: null });
  }

  override start(): void {
    this.follow(locate(BookRepo).changes);
    super.start();
  }

  protected async load() {
    return { bookCount: await locate(CollectionsWithBooksUseCase).countBooks() };
  }
}
