/*
 * Draws one book at random among those not begun and, if it is part of a series, swaps it for the
 * first volume that still waits. The same criteria serve the draw and the search within the
 * series, and they are exported so that the number of candidates can be checked before a draw
 * opens. The chosen record passes through the series attachment before it is returned.
 */
import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { randomIntInRange } from "@/model/randomIntInRange";
import { locate } from "@/platform/locator";
import { AttachSeriesToBooksUseCase } from "@/storage/books/AttachSeriesToBooksUseCase";
import { BookRepo } from "@/storage/books/BookRepo";
import { type BookFilterOptions, buildBookFilters } from "@/storage/books/bookFilters";
import { combineFiltersAnd } from "@/storage/RecordFilter";

interface DrawOptions {
  /** Of this collection only. */
  collectionKey?: string;
  includeWishlist: boolean;
}

/** The books that can be drawn: those that their reader has not begun. */
export function drawCandidates({ collectionKey, includeWishlist }: DrawOptions): BookFilterOptions {
  return {
    statuses: ["NOT_STARTED"],
    wishlistMode: includeWishlist ? "all" : "excludeWishlist",
    collectionKey,
  };
}

export class PickRandomBookUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly attachSeries = locate(AttachSeriesToBooksUseCase),
  ) {}

  /** Null without any candidate. */
  async call(options: DrawOptions): Promise<KeyedRecord<string, BookModel> | null> {
    const filter = combineFiltersAnd(buildBookFilters(drawCandidates(options)));
    const count = await this.books.count(filter);
    if (count < 1) return null;
    // The offset runs from 0 to count - 1, so five candidates give 0 to 4, and just one record is
    // loaded. It has to use the filter that was counted.
    const [drawn] = await this.books.find({ filter, offset: randomIntInRange(0, count - 1), limit: 1 });
    // Counting and finding are two separate queries, so the books may have changed in between and
    // the offset may hit nothing.
    if (!drawn) return null;
    const first = await this.firstOfSeries(drawn, options.includeWishlist);
    const [book] = await this.attachSeries.call([first ?? drawn]);
    return book!;
  }

  /** Nobody wants to begin a series in its middle, whatever lies in the collection. */
  private async firstOfSeries(
    { value }: KeyedRecord<string, BookModel>,
    includeWishlist: boolean,
  ): Promise<KeyedRecord<string, BookModel> | undefined> {
    if (!value.hasSeriesLink()) return undefined;
    // No collection goes in here, so the volume found may lie outside the one asked for. The
    // wishlist choice still holds.
    const ofSeries = { ...drawCandidates({ includeWishlist }), seriesKey: value.seriesKey };
    const waiting = await this.books.find({
      filter: combineFiltersAnd(buildBookFilters(ofSeries)),
      sort: { field: "series_number", ascending: true },
    });
    // Volumes without a valid number can share the series key and sort to the front, so the first
    // entry is not simply taken.
    return waiting.find((volume) => volume.value.hasSeriesLink());
  }
}
