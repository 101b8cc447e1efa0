import type { JsonMap } from "@/model/JsonMap";
import { daysOfBook } from "@/model/stats/daysOfBook";
import { currentDayStartHour } from "@/model/stats/readingDays";
import type { SqlValue } from "@/platform/database";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { timeZoneName } from "@/text/dates";
import { MainDatabase } from "../databases";
import { mapInSlices } from "../mapInSlices";
import { BookDayRepo } from "./BookDayRepo";
import { BookRepo } from "./BookRepo";

const BATCH = 200;

/** What decides on which day something happened. */
const presentRule = () => `${currentDayStartHour()} ${timeZoneName()}`;

/**
 * Books are stored with their days. Once these begin at another hour, or the reader lives in another time zone, they
 * have to be made anew.
 */
export class CalcStreakCachesUseCase {
  private running: Promise<void> | null = null;

  constructor(
    private readonly main = locate(MainDatabase),
    private readonly books = locate(BookRepo),
    private readonly days = locate(BookDayRepo),
  ) {}

  /** Does nothing when all days follow the present rule, unless they are to be made anew `anyway`. */
  async call({ anyway = false } = {}): Promise<void> {
    if (!this.running && !anyway && (await this.storedRule()) === presentRule()) return;
    this.running ??= this.makeAnew().finally(() => {
      this.running = null;
    });
    await this.running;
  }

  private async makeAnew(): Promise<void> {
    const db = await this.main.database();
    // Days made by two rules must never pass for finished.
    await db.write([{ sql: "delete from book_days where kind = 'rule'" }]);
    for (let rule = ""; rule !== presentRule(); ) {
      rule = presentRule();
      for (let last: SqlValue = ""; last !== null; )
        last = await this.books.inTurn(() => this.makeNext(last));
    }
    await db.write([{ sql: "insert into book_days values ('rule', ?, 0, '')", params: [presentRule()] }]);
    this.days.madeAnew.send();
  }

  /** Goes on behind a book. Answers with the last one that was looked at, or null at the end of the shelf. */
  private async makeNext(behind: SqlValue): Promise<SqlValue> {
    const db = await this.main.database();
    const rows = await db.query(`select key, value from books where key > ? order by key limit ${BATCH}`, [
      behind,
    ]);
    const days = await mapInSlices(rows, ([key, value]) => [readDays(key!, value as string), key!]);
    await db.writeMany("update books set days = ?1 where key = ?2 and days is not ?1", days);
    return rows.length < BATCH ? null : rows.at(-1)![0]!;
  }

  private async storedRule(): Promise<SqlValue> {
    const db = await this.main.database();
    const [row] = await db.query("select day from book_days where kind = 'rule'");
    return row?.[0] ?? null;
  }
}

/** A book that nobody can read doesn't stop the others. */
function readDays(key: SqlValue, value: string): string {
  try {
    return JSON.stringify(daysOfBook(JSON.parse(value) as JsonMap));
  } catch (error) {
    logError(`The days of the book ${key} can't be read`, error);
    return "[]";
  }
}
