import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { Kysely, PostgresDialect } from "kysely";
import Database from "libsql";
import pg from "pg";
import { Refusal } from "../Refusal.ts";
import type { ServerSettings } from "../settings.ts";
import { LockingDialect, tellDamage } from "./LockingDialect.ts";
import type { Tables } from "./tables.ts";

const MINUTE = 60_000;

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
    // When they break while they rest, whoever asks next finds out whether the database is away.
    pool.on("error", () => {});
    // One that breaks within a transaction would end the whole server. Its next question fails, and that is enough.
    pool.on("connect", (client) => void client.on("error", () => {}));
    const dialect = new PostgresDialect({ pool: { connect: tellOutages(pool), end: () => pool.end() } });
    return { db: new Kysely({ dialect }), type: "postgres" };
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

/** While the database is away, every request fails: one line a minute says so. */
function tellOutages(pool: pg.Pool): () => Promise<pg.PoolClient> {
  let toldAt = Number.NEGATIVE_INFINITY;
  return async () => {
    try {
      return await pool.connect();
    } catch (error) {
      const { message, code } = error as NodeJS.ErrnoException;
      if (performance.now() - toldAt > MINUTE) {
        toldAt = performance.now();
        console.error(`The database can't be reached: ${message || code}`);
      }
      throw new DatabaseAway();
    }
  };
}

class DatabaseAway extends Refusal {
  constructor() {
    super(503, "no-database");
  }
}

/** For work that no request waits for. An outage is told above. */
export function logFailure(message: string, error: unknown): void {
  if (!(error instanceof DatabaseAway)) console.error(message, error);
}
