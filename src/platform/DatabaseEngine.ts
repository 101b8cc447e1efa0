import type { Database, Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import type { SqlResult, SqlStatement, SqlValue } from "./database";
import { checkDatabase, checkHeader, markWithoutLog, replaceContents } from "./databaseContents";
import { SqlConnection } from "./SqlConnection";

/** Where the databases lie: the browser's private file system, or memory in tests. */
export interface DatabaseDisk {
  open(path: string): Promise<Database>;
  paths(): string[];
  /** The bytes of a database whose log is empty. */
  read(path: string): Uint8Array<ArrayBuffer>;
  /** Puts a database of these bytes in the place of one that is closed. */
  write(path: string, content: Blob): Promise<void>;
  /** What the engine itself calls the database at a path. */
  nameOf(path: string): string;
  remove(path: string): void;
}

/** The log keeps growing during a large batch and is worked in when nothing else is asked for. */
const LARGE_BATCH = 500;
/** Many batches that follow each other would else fill the disk: 64 MB. */
const LONGEST_LOG = 16_384;
const IDLE_MS = 300;
const SMALLEST_PAGE = 512;

/** Runs what is asked of the databases. Callers let one request end before they hand in the next. */
export class DatabaseEngine {
  private readonly connections = new Map<string, SqlConnection>();
  private readonly longLogs = new Map<SqlConnection, ReturnType<typeof setTimeout>>();

  constructor(
    private readonly sqlite: Sqlite3Static,
    private readonly disk: DatabaseDisk,
  ) {}

  async open(path: string): Promise<void> {
    if (this.connections.has(path)) return;
    this.connections.set(path, new SqlConnection(this.sqlite, await this.disk.open(path)));
  }

  query(path: string, sql: string, params?: SqlValue[]): SqlValue[][] {
    return this.connection(path).query(sql, params);
  }

  write(path: string, statements: SqlStatement[]): SqlResult[] {
    const connection = this.connection(path);
    if (statements.length < LARGE_BATCH) return connection.write(statements);
    return this.withLongLog(connection, () => connection.write(statements), LONGEST_LOG);
  }

  writeMany(path: string, sql: string, paramSets: SqlValue[][]): void {
    const connection = this.connection(path);
    if (paramSets.length < LARGE_BATCH) connection.writeMany(sql, paramSets);
    else this.withLongLog(connection, () => connection.writeMany(sql, paramSets));
  }

  close(path: string): void {
    const connection = this.connections.get(path);
    if (!connection) return;
    clearTimeout(this.longLogs.get(connection));
    this.longLogs.delete(connection);
    this.connections.delete(path);
    connection.close();
  }

  openPaths(): string[] {
    return [...this.connections.keys()];
  }

  /** Answers with the paths of those that were open. */
  closeAll(): string[] {
    const open = this.openPaths();
    for (const path of open) this.close(path);
    return open;
  }

  /** Works in what lies in the logs, and gives their room back. */
  emptyLogs(): void {
    for (const connection of this.connections.values()) emptyLog(connection);
  }

  paths(): string[] {
    return this.disk.paths();
  }

  read(path: string): Promise<Uint8Array<ArrayBuffer>> {
    if (!this.disk.paths().includes(path)) throw new Error(`There is no database at ${path}`);
    return this.whileOpen(path, (connection) => {
      // Rows that are still in the log alone would be missing from the copy.
      const [busy] = connection.query("pragma wal_checkpoint(truncate)")[0]!;
      if (busy) throw new Error(`${path} is busy and can't be copied now`);
      const bytes = this.disk.read(path);
      return markWithoutLog(bytes);
    });
  }

  async put(path: string, content: Blob): Promise<void> {
    checkHeader(await content.slice(0, 16).arrayBuffer());
    if (content.size % SMALLEST_PAGE !== 0) throw new Error("The database is cut off");
    this.remove(path);
    await this.disk.write(path, content);
    try {
      await this.whileOpen(path, ({ db }) => checkDatabase(db));
    } catch (error) {
      this.remove(path);
      throw error;
    }
  }

  copy(from: string, to: string): Promise<void> {
    return this.whileOpen(from, (source) =>
      this.whileOpen(to, (target) =>
        this.withLongLog(target, () => replaceContents(this.sqlite, source.db, target.db)),
      ),
    );
  }

  attach(path: string, other: string): void {
    this.close(other);
    this.connection(path).query("attach ? as other", [this.disk.nameOf(other)]);
  }

  detach(path: string): void {
    this.connection(path).query("detach other");
  }

  remove(path: string): void {
    this.close(path);
    this.disk.remove(path);
  }

  private connection(path: string): SqlConnection {
    const connection = this.connections.get(path);
    if (!connection) throw new Error(`The database ${path} is closed`);
    return connection;
  }

  private async whileOpen<T>(path: string, work: (connection: SqlConnection) => T | Promise<T>): Promise<T> {
    const wasOpen = this.connections.has(path);
    await this.open(path);
    try {
      return await work(this.connection(path));
    } finally {
      if (!wasOpen) this.close(path);
    }
  }

  private withLongLog<T>(connection: SqlConnection, work: () => T, mostPages = 0): T {
    clearTimeout(this.longLogs.get(connection));
    connection.query(`pragma wal_autocheckpoint=${mostPages}`);
    const workIn = () => {
      this.longLogs.delete(connection);
      connection.query("pragma wal_autocheckpoint=1000");
      emptyLog(connection);
    };
    try {
      return work();
    } finally {
      this.longLogs.set(connection, setTimeout(workIn, IDLE_MS));
    }
  }
}

function emptyLog(connection: SqlConnection): void {
  try {
    connection.query("pragma wal_checkpoint(truncate)");
  } catch {
    // On a full disk the log stays, and is worked in later.
  }
}
