import { buildChartSlices, type ChartSlice } from "@/model/stats/chartSlices";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { tagFilter } from "@/storage/books/bookFilters";
import { listElements } from "@/storage/StoreTable";

/** A tag that stands on books beside another one. */
export interface AssociatedTag {
  name: string;
  /** The books with both. */
  bookKeys: readonly string[];
}

interface AssociatedTags {
  /** Those with the most books first; null until they are known. */
  tags: readonly AssociatedTag[] | null;
}

/** Which tags the books of a tag have, too. No book is opened for it. */
export class AssociatedTagsViewModel extends SummaryViewModel<AssociatedTags> {
  constructor(private readonly tag: string) {
    super({ tags: null });
  }

  override start(): void {
    this.follow(locate(BookRepo).changes);
    super.start();
  }

  protected async load() {
    const books = new Map<string, string[]>();
    for (const [key, words] of await locate(BookRepo).readColumn("tags", tagFilter(this.tag))) {
      for (const name of listElements(words)) {
        const known = books.get(name);
        if (known) known.push(key);
        else books.set(name, [key]);
      }
    }
    books.delete(this.tag);
    const tags = Array.from(books, ([name, bookKeys]) => ({ name, bookKeys }));
    return { tags: tags.sort((a, b) => b.bookKeys.length - a.bookKeys.length) };
  }
}

export function slicesOf(tags: readonly AssociatedTag[]): ChartSlice[] {
  return buildChartSlices(
    tags.slice(0, 5).map(({ name, bookKeys }) => ({ label: name, value: bookKeys.length })),
  );
}
