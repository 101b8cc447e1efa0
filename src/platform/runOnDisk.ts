import type { DatabaseEngine } from "./DatabaseEngine";
import type { SqlStatement } from "./database";
import type { EngineMethod } from "./databaseFiles";
import { withSpareRoom } from "./spareRoom";

const SQLITE_IOERR = 10;
const SQLITE_FULL = 13;

/** Runs a request. On a full disk, writes get what the logs have taken, and deletions the spare room as well. */
export async function runOnDisk(
  engine: DatabaseEngine,
  method: EngineMethod,
  args: unknown[],
): Promise<unknown> {
  const run = () => (engine[method] as (...args: unknown[]) => unknown).apply(engine, args);
  if (method !== "write" && method !== "writeMany") return run();
  return unlessFull(run, () => {
    engine.emptyLogs();
    return unlessFull(run, (error) => {
      if (!isDeletion(args)) throw error;
      return withSpareRoom(() => {
        const result = run();
        engine.emptyLogs();
        return result;
      });
    });
  });
}

export function isDiskFull(error: unknown): boolean {
  if (!(error instanceof Error && "resultCode" in error)) return false;
  const code = Number(error.resultCode) & 0xff;
  // The private file system doesn't say why it couldn't write: hardly ever for another reason.
  return code === SQLITE_IOERR || code === SQLITE_FULL;
}

function unlessFull<R>(run: () => R, orElse: (error: unknown) => R | Promise<R>): R | Promise<R> {
  try {
    return run();
  } catch (error) {
    if (!isDiskFull(error)) throw error;
    return orElse(error);
  }
}

/** Deleting a book also writes: its change for the other devices, for one. */
function isDeletion([, work]: unknown[]): boolean {
  const statements = typeof work === "string" ? [{ sql: work }] : (work as SqlStatement[]);
  return statements.some(({ sql }) => /^\s*delete\b/i.test(sql));
}
