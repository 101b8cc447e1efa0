import type { BookModel } from "@/model/BookModel";
import type { CollectionRepo } from "../groups/CollectionRepo";
import type { SeriesRepo } from "../groups/SeriesRepo";

/** Lets the collections and series of books sort as recently changed. No one else is told. */
export class TouchBookGroupsUseCase {
  constructor(
    private readonly collections: CollectionRepo,
    private readonly series: SeriesRepo,
  ) {}

  async call(...books: BookModel[]): Promise<void> {
    const collectionKeys = new Set(books.flatMap((book) => book.collectionKeys));
    const seriesKeys = new Set(books.map((book) => book.seriesKey).filter((key) => key !== ""));
    const onlyTouch = () => {};
    const quietly = { createDelta: false, notify: false };
    for (const key of collectionKeys) await this.collections.change(key, onlyTouch, quietly);
    for (const key of seriesKeys) await this.series.change(key, onlyTouch, quietly);
  }
}
