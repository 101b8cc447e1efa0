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
  close(): Promise<void>;
}

/** Opens the database at a path below the documents folder, making it when it is missing. */
export type OpenDatabase = (path: string) => Promise<SqlDatabase>;
