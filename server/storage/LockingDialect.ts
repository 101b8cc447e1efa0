import { type CompiledQuery, type DatabaseConnection, SqliteDialect, SqliteDriver } from "kysely";
import type Database from "libsql";
import { SetupError } from "../setup/SetupError.ts";

const LONGEST_WAIT_MS = 5_000;
const PAUSE_MS = 20;
const READING = /^\s*(select|pragma)\b/i;

/**
 * Begins nothing that writes before it has the database's lock. `libsql` leaves a statement open that found another program
 * holding it: from then on all seems to be stored, and is taken back once that statement is cleared away.
 */
export class LockingDialect extends SqliteDialect {
  constructor(
    private readonly database: Database.Database,
    private readonly path: string,
  ) {
    super({ database });
  }

  override createDriver(): SqliteDriver {
    return new LockingDriver(this.database, this.path);
  }
}

class LockingDriver extends SqliteDriver {
  constructor(
    private readonly database: Database.Database,
    private readonly path: string,
  ) {
    super({ database });
  }

  override async acquireConnection(): Promise<DatabaseConnection> {
    const connection = await super.acquireConnection();
    const executeQuery = async <R>(query: CompiledQuery) => {
      const run = () => connection.executeQuery<R>(query).catch((error) => tellDamage(error, this.path));
      if (this.database.inTransaction) return run();
      if (READING.test(query.sql)) return waitForLock(run);
      await this.beginTransaction();
      try {
        const result = await run();
        await this.commitTransaction();
        return result;
      } catch (error) {
        await this.rollbackTransaction();
        throw error;
      }
    };
    return { executeQuery, streamQuery: (query, size) => connection.streamQuery(query, size) };
  }

  /** Asked once it is closed, `libsql` ends the whole program. */
  override async destroy(): Promise<void> {
    await super.acquireConnection();
    await super.destroy();
  }

  override async beginTransaction(): Promise<void> {
    await waitForLock(async () => this.database.exec("begin immediate"));
  }

  override async commitTransaction(): Promise<void> {
    this.database.exec("commit");
  }

  /** A full disk may have ended it already. */
  override async rollbackTransaction(): Promise<void> {
    if (this.database.inTransaction) this.database.exec("rollback");
  }
}

/** Nobody can guess it from what the database says. */
export function tellDamage(error: unknown, path: string): never {
  const isDamaged = ["SQLITE_NOTADB", "SQLITE_CORRUPT"].includes((error as { code: string }).code);
  if (!isDamaged) throw error;
  throw new SetupError(path, "It is damaged. Put a copy back, as server/README.md tells");
}

/** The database's own way to wait would halt the whole server. */
async function waitForLock<T>(work: () => Promise<T>): Promise<T> {
  for (const start = Date.now(); ; ) {
    try {
      return await work();
    } catch (error) {
      const isLocked = (error as { code?: string }).code?.startsWith("SQLITE_BUSY");
      if (!isLocked || Date.now() - start > LONGEST_WAIT_MS) throw error;
    }
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}
