import type { Database, PreparedStatement, Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import type { SqlResult, SqlStatement, SqlValue } from "./database";

const MOST_PREPARED = 100;
const LONG_TEXT = 20_000;
/** In UTF-8 a letter takes up to three bytes. */
const ROOM_FOR_TEXT = 3 * LONG_TEXT;
const encoder = new TextEncoder();

/** One open database with its prepared statements: what the worker runs, and what tests run in memory. */
export class SqlConnection {
  private readonly prepared = new Map<string, PreparedStatement>();
  private readonly textPlace: number;

  constructor(
    private readonly sqlite: Sqlite3Static,
    readonly db: Database,
  ) {
    this.textPlace = sqlite.wasm.alloc(ROOM_FOR_TEXT);
  }

  query(sql: string, params: SqlValue[] = []): SqlValue[][] {
    return this.withStatement(sql, (statement) => this.run(statement, params));
  }

  write(statements: SqlStatement[]): SqlResult[] {
    return this.inTransaction(() =>
      statements.map(({ sql, params = [] }) => {
        const changesBefore = this.db.changes(true);
        const rows = this.query(sql, params);
        return {
          rows,
          changes: this.db.changes(true) === changesBefore ? 0 : this.db.changes(),
          lastId: Number(this.sqlite.capi.sqlite3_last_insert_rowid(this.db)),
        };
      }),
    );
  }

  writeMany(sql: string, paramSets: SqlValue[][]): void {
    this.inTransaction(() =>
      this.withStatement(sql, (statement) => {
        for (const params of paramSets) this.run(statement, params);
      }),
    );
  }

  close(): void {
    for (const statement of this.prepared.values()) statement.finalize();
    this.prepared.clear();
    this.sqlite.wasm.dealloc(this.textPlace);
    this.db.close();
  }

  private inTransaction<T>(work: () => T): T {
    this.query("begin immediate");
    try {
      const result = work();
      this.query("commit");
      return result;
    } catch (error) {
      // Some failures, a full disk for one, have ended the transaction already.
      if (!this.sqlite.capi.sqlite3_get_autocommit(this.db.pointer!)) this.query("rollback");
      throw error;
    }
  }

  private withStatement<T>(sql: string, work: (statement: PreparedStatement) => T): T {
    const statement = this.prepared.get(sql) ?? this.prepare(sql);
    this.prepared.delete(sql);
    try {
      const result = work(statement);
      this.prepared.set(sql, statement);
      return result;
    } catch (error) {
      statement.finalize();
      throw error;
    }
  }

  private prepare(sql: string): PreparedStatement {
    if (this.prepared.size >= MOST_PREPARED) {
      const [oldest, statement] = this.prepared.entries().next().value!;
      statement.finalize();
      this.prepared.delete(oldest);
    }
    const statement = this.db.prepare(sql);
    // The engine stops reading after the first statement, and would drop the others without a word.
    const read = this.sqlite.capi.sqlite3_sql(statement.pointer!) ?? "";
    if (sql.slice(read.length).trim() === "") return statement;
    statement.finalize();
    throw new Error(`Only one statement at a time: ${sql}`);
  }

  private run(statement: PreparedStatement, params: SqlValue[]): SqlValue[][] {
    if (params.length !== statement.parameterCount) {
      throw new Error(`The statement takes ${statement.parameterCount} values, not ${params.length}.`);
    }
    for (const [index, value] of params.entries()) {
      if (typeof value === "string" && value.length <= LONG_TEXT) this.bindText(statement, index + 1, value);
      // Given `undefined`, `bind` leaves what the row before had there.
      else statement.bind(index + 1, value ?? null);
    }
    const rows: SqlValue[][] = [];
    while (statement.step()) rows.push(statement.get([]) as SqlValue[]);
    statement.reset();
    return rows;
  }

  /** `bind` makes room for each text anew, which takes as long as storing it. */
  private bindText(statement: PreparedStatement, index: number, text: string): void {
    const { wasm, capi } = this.sqlite;
    const place = wasm.heap8u().subarray(this.textPlace, this.textPlace + ROOM_FOR_TEXT);
    const { written } = encoder.encodeInto(text, place);
    const { pointer } = statement;
    this.db.checkRc(capi.sqlite3_bind_text(pointer!, index, this.textPlace, written, capi.SQLITE_TRANSIENT));
  }
}
