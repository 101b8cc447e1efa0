import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { useViewModel } from "@/ui/useViewModel";
import { LoadYearOfBooksUseCase } from "./LoadYearOfBooksUseCase";

/** What a page about a year is opened with. */
export interface YearOfBooks {
  year: number;
  books: readonly BookEntry[];
}

class YearOfBooksViewModel extends SummaryViewModel<{ books: readonly BookEntry[] | null }> {
  private isUpToDate: boolean;

  constructor(
    private readonly year: number,
    books: readonly BookEntry[] | null,
  ) {
    super({ books });
    this.isUpToDate = books !== null;
  }

  override start(): void {
    this.follow(locate(BookDayRepo).changes);
    super.start();
  }

  protected async load() {
    if (this.isUpToDate) {
      this.isUpToDate = false;
      return {};
    }
    return { books: await locate(LoadYearOfBooksUseCase).call(this.year) };
  }
}

/** The books of a year as they are now; null until they are read. */
export function useYearOfBooks(year: number): readonly BookEntry[] | null {
  return useViewModel(() => new YearOfBooksViewModel(year, null))[0].books;
}

/** The same for a page that was opened with them. */
export function useGivenYearOfBooks({ year, books }: YearOfBooks): readonly BookEntry[] {
  return useViewModel(() => new YearOfBooksViewModel(year, books))[0].books ?? books;
}
