/*
 * Offers finding, adding, changing and deleting series, with repositories taken from the locator
 * unless handed in. Finding by name can fall back to making a new series, so a name typed for a
 * book leads to an entry either way. Deleting goes through deleteGroup, which needs a filter for
 * the books concerned and an edit that clears them.
 */
import type { BookModel } from "@/model/books/BookModel";
import { SeriesModel } from "@/model/groups/SeriesModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { BookRepo } from "../books/BookRepo";
import { equals } from "../RecordFilter";
import type { Edit, SaveOptions } from "../SyncingRepo";
import { deleteGroup } from "./deleteGroup";
import { SeriesRepo } from "./SeriesRepo";

type SeriesEntry = KeyedRecord<string, SeriesModel>;

export class AddSeriesUseCase {
  constructor(private readonly series = locate(SeriesRepo)) {}

  call(series: SeriesModel, options?: { notify?: boolean; key?: string }): Promise<SeriesEntry> {
    return this.series.addNew(series, options);
  }
}

export class FindSeriesByNameUseCase {
  constructor(private readonly series = locate(SeriesRepo)) {}

  /** The name has to be the very same. Several can have it: then the book's own series holds, if that has it. */
  async call(name: string, own?: SeriesEntry | null): Promise<SeriesEntry | undefined> {
    // The entry passed in decides whether its name fits, but the stored record is read anew and
    // answered. Spaces around its own name are ignored, those in the wanted name are not: "Tides "
    // fits "Tides". Without a fitting entry, or when nothing is stored under its key, the search
    // by name runs.
    const kept = own?.value.name.trim() === name ? await this.series.get(own.key) : null;
    const [series] = kept ? [kept] : await this.series.find({ filter: equals("name", name), limit: 1 });
    return series;
  }

  /**
   * A new series is made only when no match was found, and takes the name exactly as given.
   */
  async findOrCreate(name: string, own?: SeriesEntry | null): Promise<SeriesEntry> {
    return (await this.call(name, own)) ?? this.series.addNew(new SeriesModel(name));
  }
}

export class UpdateSeriesUseCase {
  constructor(private readonly series = locate(SeriesRepo)) {}

  async call(series: SeriesEntry, options?: SaveOptions): Promise<SeriesEntry> {
    await this.series.save(series, options);
    return series;
  }

  /** Changes it as it is stored at this moment; null when it is gone. */
  change(key: string, edit: Edit<SeriesModel>): Promise<SeriesEntry | null> {
    return this.series.change(key, edit);
  }
}

export class DeleteSeriesUseCase {
  constructor(
    private readonly series = locate(SeriesRepo),
    private readonly books = locate(BookRepo),
  ) {}

  /** Its books stay, without a series. */
  call(series: SeriesEntry, options?: SaveOptions): Promise<void> {
    // A book has a single series key, so plain equality is enough, unlike the list search for
    // collections.
    const isInIt = equals("series_key", series.key);
    // The number means something only within the series, so it goes too. Both parts have to be
    // cleared: of 2.5, kept as 2 and 0.5, a half would otherwise remain.
    const takeOut = (book: BookModel) => {
      book.seriesKey = "";
      book.seriesNumber = 0;
      book.seriesNumberDecimal = 0;
    };
    return deleteGroup(this.series, series, this.books, isInIt, takeOut, options);
  }
}
