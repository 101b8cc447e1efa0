import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { Kysely, PostgresDialect } from "kysely";
import Database from "libsql";
import pg from "pg";
import type { ServerSettings } from "../settings.ts";
import { LockingDialect, tellDamage } from "./LockingDialect.ts";
import type { Tables } from "./tables.ts";

export interface CloudDatabase {
  db: Kysely<Tables>;
  type: "sqlite" | "postgres";
}

/** PostgreSQL where one is named, else a file in the server's folder. */
export function openDatabase({
  data,
  databaseUrl,
  databaseConnections,
}: Pick<ServerSettings, "data" | "databaseUrl" | "databaseConnections">): CloudDatabase {
  if (databaseUrl) {
    // Times are larger than 32 bits, and far from the end of exact numbers.
    pg.types.setTypeParser(pg.types.builtins.INT8, Number);
    const pool = new pg.Pool({ connectionString: databaseUrl, max: databaseConnections });
    pool.on("error", (error) => console.error("A connection to the database broke:", error.message));
    // One that breaks within a transaction would end the whole server. Its next question fails, and that is enough.
    pool.on("connect", (client) => void client.on("error", () => {}));
    return { db: new Kysely({ dialect: new PostgresDialect({ pool }) }), type: "postgres" };
  }
  mkdirSync(data, { recursive: true });
  const path = join(data, "cloud.db");
  const database = new Database(path);
  try {
    database.exec("pragma busy_timeout = 5000; pragma journal_mode = wal; pragma synchronous = full");
  } catch (error) {
    tellDamage(error, path);
  }
  // From here on `LockingDialect` waits.
  database.exec("pragma busy_timeout = 0");
  return { db: new Kysely({ dialect: new LockingDialect(database, path) }), type: "sqlite" };
}
