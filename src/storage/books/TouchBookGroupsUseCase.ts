import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { CollectionRepo } from "../groups/CollectionRepo";
import { SeriesRepo } from "../groups/SeriesRepo";
import type { WriteOptions } from "../Repo";

/** Lets the collections and series of books sort as recently changed. No one else is told. */
export class TouchBookGroupsUseCase {
  constructor(
    private readonly collections = locate(CollectionRepo),
    private readonly series = locate(SeriesRepo),
  ) {}

  /** Options with which books are written together with the times of their groups: both are kept, or none. */
  along<O extends WriteOptions>(books: () => readonly BookModel[], options: O): O {
    const along = () => {
      const { statements = [], announce = () => {} } = options.along?.() ?? {};
      const written = books();
      const collectionKeys = written.flatMap((book) => book.collectionKeys);
      const seriesKeys = written.map(({ seriesKey }) => seriesKey).filter((key) => key !== "");
      const groups = [
        ...(collectionKeys.length > 0 ? [this.collections.touchStatement(collectionKeys)] : []),
        ...(seriesKeys.length > 0 ? [this.series.touchStatement(seriesKeys)] : []),
      ];
      return { statements: [...statements, ...groups], announce };
    };
    return { ...options, along };
  }
}
