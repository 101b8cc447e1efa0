export type SqlValue = string | number | null | Uint8Array;

export interface SqlStatement {
  sql: string;
  params?: SqlValue[];
}

export interface SqlResult {
  /** The rows that the statement gave, each as a list of its columns. */
  rows: SqlValue[][];
  changes: number;
  lastId: number;
}

/** One open database file. Reads see every write that was answered before them. */
export interface SqlDatabase {
  query(sql: string, params?: SqlValue[]): Promise<SqlValue[][]>;
  /** Runs the statements in one transaction: all of them are kept, or none. Answers when they are safe on disk. */
  write(statements: SqlStatement[]): Promise<SqlResult[]>;
  /** Runs one statement for each set of parameters, in one transaction. The way for large batches. */
  writeMany(sql: string, paramSets: SqlValue[][]): Promise<void>;
  /** Finishes the writes under way, then closes. Later calls fail. */
  close(): Promise<void>;
}

/**
 * Opens the database at a path below the documents folder, making it when it is missing.
 * A database that is open already is given again: there is one handle for each file, and `close` closes it for all.
 */
export type OpenDatabase = (path: string) => Promise<SqlDatabase>;

/** The databases as files, for backup and restore. They are no plain files: only these functions reach them. */
export interface DatabaseFiles {
  open: OpenDatabase;
  list(): Promise<string[]>;
  /** The whole database as the bytes of one file, with every write that was answered before. */
  read(path: string): Promise<Uint8Array<ArrayBuffer>>;
  /** Puts a database of these bytes at a path, in the place of another. Bytes that are no sound database are refused. */
  put(path: string, content: Blob): Promise<void>;
  /** Puts all that one database holds in the place of what another one holds, which may be open: everything, or nothing. */
  copy(from: string, to: string): Promise<void>;
  /** While the work runs, statements on the open database at `path` reach the tables of the other one as "other"."table". */
  whileAttached<T>(path: string, other: string, work: () => Promise<T>): Promise<T>;
  /** Closes the database and removes it. */
  remove(path: string): Promise<void>;
}

/** A write failed for want of room on the device. Nothing of it was kept, and deleting still works. */
export class DiskFullError extends Error {
  override name = "DiskFullError";
}
