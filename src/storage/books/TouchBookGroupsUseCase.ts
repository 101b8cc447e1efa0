import type { BookModel } from "@/model/BookModel";
import type { CollectionRepo } from "../groups/CollectionRepo";
import type { SeriesRepo } from "../groups/SeriesRepo";

/** Lets a book's collections and series sort as recently changed. No one else is told. */
export class TouchBookGroupsUseCase {
  constructor(
    private readonly collections: CollectionRepo,
    private readonly series: SeriesRepo,
  ) {}

  async call({ collectionKeys, seriesKey }: BookModel): Promise<void> {
    const onlyTouch = () => {};
    const quietly = { createDelta: false, notify: false };
    for (const key of collectionKeys) await this.collections.change(key, onlyTouch, quietly);
    if (seriesKey !== "") await this.series.change(seriesKey, onlyTouch, quietly);
  }
}
