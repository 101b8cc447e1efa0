import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { SeriesRepo } from "../groups/SeriesRepo";
import { inList } from "../RecordFilter";

/** Gives books the series that they belong to, for lists that show it. */
export class AttachSeriesToBooksUseCase {
  constructor(private readonly series = locate(SeriesRepo)) {}

  async call(books: BookEntry[]): Promise<BookEntry[]> {
    const linked = books.filter(({ value }) => value.hasSeriesLink());
    if (linked.length === 0) return books;
    const keys = new Set(linked.map(({ value }) => value.seriesKey));
    const found = await this.series.find({ filter: inList("_key", [...keys]) });
    const byKey = new Map(found.map((record) => [record.key, record]));
    for (const { value } of linked) value.series = byKey.get(value.seriesKey) ?? null;
    return books;
  }
}
