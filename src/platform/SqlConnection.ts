import type { Database, PreparedStatement, Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import type { SqlResult, SqlStatement, SqlValue } from "./database";

const MOST_PREPARED = 100;

/** One open database with its prepared statements: what the worker runs, and what tests run in memory. */
export class SqlConnection {
  private readonly prepared = new Map<string, PreparedStatement>();

  constructor(
    private readonly sqlite: Sqlite3Static,
    readonly db: Database,
  ) {}

  query(sql: string, params: SqlValue[] = []): SqlValue[][] {
    return this.withStatement(sql, (statement) => rowsOf(statement, params));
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
        for (const params of paramSets) rowsOf(statement, params);
      }),
    );
  }

  close(): void {
    for (const statement of this.prepared.values()) statement.finalize();
    this.prepared.clear();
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
}

function rowsOf(statement: PreparedStatement, params: SqlValue[]): SqlValue[][] {
  if (params.length !== statement.parameterCount) {
    throw new Error(`The statement takes ${statement.parameterCount} values, not ${params.length}.`);
  }
  if (params.length > 0) statement.bind(params);
  const rows: SqlValue[][] = [];
  while (statement.step()) rows.push(statement.get([]) as SqlValue[]);
  statement.reset();
  return rows;
}
