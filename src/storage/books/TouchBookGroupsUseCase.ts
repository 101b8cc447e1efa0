import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { CollectionRepo } from "../groups/CollectionRepo";
import { SeriesRepo } from "../groups/SeriesRepo";
import { inList } from "../RecordFilter";

/** Lets the collections and series of books sort as recently changed. No one else is told. */
export class TouchBookGroupsUseCase {
  constructor(
    private readonly collections = locate(CollectionRepo),
    private readonly series = locate(SeriesRepo),
  ) {}

  async call(...books: BookModel[]): Promise<void> {
    const collectionKeys = new Set(books.flatMap((book) => book.collectionKeys));
    const seriesKeys = new Set(books.map((book) => book.seriesKey).filter((key) => key !== ""));
    await touch(this.collections, collectionKeys);
    await touch(this.series, seriesKeys);
  }
}

async function touch(groups: CollectionRepo | SeriesRepo, keys: ReadonlySet<string>): Promise<void> {
  if (keys.size === 0) return;
  await groups.rewrite(inList("_key", [...keys]), (group) => group.touch(), { notify: false });
}
