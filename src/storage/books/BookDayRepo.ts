import type { BookDayKind } from "@/model/stats/daysOfBook";
import type { ReadDays } from "@/model/stats/weeks";
import type { SqlValue } from "@/platform/database";
import { EventStream } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { MainDatabase } from "../databases";
import type { RecordFilter } from "../RecordFilter";
import { BookRepo } from "./BookRepo";

interface DayRange {
  /** The first and the last day, as `formatDayKey` writes them. */
  from?: string;
  to?: string;
}

const LAST_DAY = "~";

/** What happened to books on each day. Answers without opening a book; the table is kept by that of the books. */
export class BookDayRepo {
  /** Tells that all days were made anew, because they begin at another hour now. No book has changed then. */
  readonly madeAnew = new EventStream<void>();
  /** Tells of that and of every changed book: what a page that asks for days has to follow. */
  readonly changes = new EventStream<void>();

  constructor(
    private readonly main = locate(MainDatabase),
    books = locate(BookRepo),
  ) {
    books.changes.listen(() => this.changes.send());
    this.madeAnew.listen(() => this.changes.send());
  }

  /** The reading days on which something was read. */
  async readDays(range: DayRange = {}): Promise<ReadDays> {
    const { sql, params } = onDays(["read"], range);
    const rows = await this.query(`select distinct day from book_days where ${sql}`, params);
    return new Set(rows.map(([day]) => day as string));
  }

  /** The keys of the books to which one of these things happened, by day. */
  async booksByDay(
    kinds: readonly BookDayKind[],
    range: DayRange = {},
  ): Promise<ReadonlyMap<string, readonly string[]>> {
    const { sql, params } = onDays(kinds, range);
    const rows = await this.query(`select distinct day, book from book_days where ${sql}`, params);
    const days = new Map<string, string[]>();
    for (const [day, book] of rows as [string, string][]) {
      const books = days.get(day);
      if (books) books.push(book);
      else days.set(day, [book]);
    }
    return days;
  }

  /** How many readings were finished in each month of a year. */
  async doneByMonth(year: number): Promise<number[]> {
    const rows = await this.query(
      "select substr(day, 6, 2), count(*) from book_days where kind = 'done' and day between ? and ? group by 1",
      [`${year}-01-01`, `${year}-12-31`],
    );
    const counts = Array.from({ length: 12 }, () => 0);
    for (const [month, count] of rows) counts[Number(month) - 1] = count as number;
    return counts;
  }

  /** The years in which a reading was finished, the latest first. */
  async doneYears(): Promise<number[]> {
    const rows = await this.query(
      "select distinct cast(substr(day, 1, 4) as integer) from book_days where kind = 'done' order by 1 desc",
    );
    return rows.map(([year]) => year as number);
  }

  private async query(sql: string, params?: SqlValue[]): Promise<SqlValue[][]> {
    return (await this.main.database()).query(sql, params);
  }
}

/** The books to which one of these things happened on a day of the range. */
export function booksOn(kinds: readonly BookDayKind[], range: DayRange): RecordFilter {
  const { sql, params } = onDays(kinds, range);
  return { keysFrom: { sql: `select book from book_days where ${sql}`, params } };
}

function onDays(kinds: readonly BookDayKind[], { from = "", to = LAST_DAY }: DayRange) {
  const sql = "kind in (select value from json_each(?)) and day between ? and ?";
  return { sql, params: [JSON.stringify(kinds), from, to] };
}
