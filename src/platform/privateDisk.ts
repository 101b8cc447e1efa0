import type { SAHPoolUtil, Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import type { DatabaseDisk } from "./DatabaseEngine";

const SQLITE_FULL = 13;
/** A database being written takes a place for itself and one for its log; one on its way in takes two more. */
const FREE_PLACES = 4;

export interface PrivateDisk extends DatabaseDisk {
  /** Lets the files go, so that another tab can open them. All databases must be closed. */
  release(): void;
}

/** The databases on the browser's private file system. Only who holds the lock on them may call this. */
export async function openPrivateDisk(sqlite: Sqlite3Static): Promise<PrivateDisk> {
  const pool = await openPool(sqlite);

  async function open(path: string) {
    await pool.reserveMinimumCapacity(pool.getFileCount() + FREE_PLACES);
    const db = new pool.OpfsSAHPoolDb(path);
    try {
      // In this order: without the exclusive lock the log is refused without a word.
      db.exec("pragma locking_mode=exclusive");
      db.exec("pragma journal_mode=wal");
      db.exec("pragma synchronous=full");
      db.exec("pragma cache_size=-65536");
      return db;
    } catch (error) {
      // Else the next try finds it locked.
      db.close();
      throw error;
    }
  }

  return {
    open: (path) => open(`/${path}`),
    paths: () =>
      pool
        .getFileNames()
        .filter((name) => !/-(wal|journal)$/.test(name))
        .map((name) => name.slice(1)),
    read: (path) => pool.exportFile(`/${path}`) as Uint8Array<ArrayBuffer>,
    async write(path, content) {
      await pool.reserveMinimumCapacity(pool.getFileCount() + FREE_PLACES);
      const reader = content.stream().getReader();
      try {
        await pool.importDb(`/${path}`, async () => (await reader.read()).value);
      } catch (cause) {
        // The pool doesn't say why it couldn't write: hardly ever for another reason.
        const error = new Error(`There is no room for ${path}`, { cause });
        throw Object.assign(error, { resultCode: SQLITE_FULL });
      }
    },
    nameOf: (path) => `/${path}`,
    remove(path) {
      // A log that a killed page left would be read into the next database of that name.
      for (const ending of ["", "-wal", "-journal"]) pool.unlink(`/${path}${ending}`);
    },
    release: () => void pool.pauseVfs(),
  };
}

/** The files are held, which WebKit calls an invalid state, or one of them went while they were listed. */
const PASSING = ["NoModificationAllowedError", "InvalidStateError", "NotFoundError"];
const PATIENCE_MS = 10_000;
const TRY_EVERY_MS = 100;

let known: SAHPoolUtil | undefined;

/** On a busy device a page that was left has its files open for a while after it has let go of the lock. */
async function openPool(sqlite: Sqlite3Static): Promise<SAHPoolUtil> {
  const lastTry = Date.now() + PATIENCE_MS;
  for (;;) {
    try {
      known = await (known ? known.unpauseVfs() : installPool(sqlite));
      return known;
    } catch (error) {
      if (!PASSING.includes((error as Error).name) || Date.now() > lastTry) throw error;
      await new Promise((wait) => setTimeout(wait, TRY_EVERY_MS));
    }
  }
}

function installPool(sqlite: Sqlite3Static): Promise<SAHPoolUtil> {
  const options = {
    directory: "databases",
    initialCapacity: 12,
    // Without this a pool that can't be opened, since an older page still holds its files, is DELETED.
    preserveOnInitFailure: true,
    forceReinitIfPreviouslyFailed: true,
  };
  return sqlite.installOpfsSAHPoolVfs(options);
}
