import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { Kysely, PostgresDialect } from "kysely";
import Database from "libsql";
import pg from "pg";
import { LockingDialect } from "./LockingDialect.ts";
import type { Tables } from "./tables.ts";

export interface CloudDatabase {
  db: Kysely<Tables>;
  type: "sqlite" | "postgres";
}

/** PostgreSQL where one is named, else a file in the server's folder. */
export function openDatabase({ data, databaseUrl }: { data: string; databaseUrl?: string }): CloudDatabase {
  if (databaseUrl) {
    // Times are larger than 32 bits, and far from the end of exact numbers.
    pg.types.setTypeParser(pg.types.builtins.INT8, Number);
    const pool = new pg.Pool({ connectionString: databaseUrl });
    pool.on("error", (error) => console.error("A connection to the database broke:", error.message));
    return { db: new Kysely({ dialect: new PostgresDialect({ pool }) }), type: "postgres" };
  }
  mkdirSync(data, { recursive: true });
  const database = new Database(join(data, "cloud.db"));
  database.exec("pragma busy_timeout = 5000; pragma journal_mode = wal; pragma synchronous = full");
  // From here on `LockingDialect` waits.
  database.exec("pragma busy_timeout = 0");
  return { db: new Kysely({ dialect: new LockingDialect(database) }), type: "sqlite" };
}
