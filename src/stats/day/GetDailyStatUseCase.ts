import type { BookEntry } from "@/model/books/BookEntry";
import { type DailyBookStat, dailyBookStats } from "@/model/stats/dailyBookStats";
import { readingDayKey } from "@/model/stats/readingDays";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { AttachSeriesToBooksUseCase } from "@/storage/books/AttachSeriesToBooksUseCase";
import { booksOn } from "@/storage/books/BookDayRepo";
import { BookRepo } from "@/storage/books/BookRepo";

export interface DailyStat {
  /** All books to which something happened in a reading. */
  books: BookEntry[];
  /** What was read, of the kinds of books that the reader counts. */
  stats: DailyBookStat[];
}

export class GetDailyStatUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly attachSeries = locate(AttachSeriesToBooksUseCase),
    private readonly settings = locate(SettingsBloc),
  ) {}

  async call(day: Date): Promise<DailyStat> {
    const key = readingDayKey(day);
    const filter = booksOn(["read", "touched"], { from: key, to: key });
    const books = await this.attachSeries.call(await this.books.find({ filter }));
    return { books, stats: dailyBookStats(books, day, this.settings.settings.dailyStatBookTypes) };
  }
}
