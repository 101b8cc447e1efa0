import type { SAHPoolUtil, Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import type { DatabaseDisk } from "./DatabaseEngine";

const INCOMING = "/incoming.db";
/** A database being written takes a place for itself and one for its log; one on its way in takes two more. */
const FREE_PLACES = 4;

export interface PrivateDisk extends DatabaseDisk {
  /** Lets the files go, so that another tab can open them. All databases must be closed. */
  release(): void;
}

/** The databases on the browser's private file system. Only who holds the lock on them may call this. */
export async function openPrivateDisk(sqlite: Sqlite3Static): Promise<PrivateDisk> {
  const pool = await openPool(sqlite);
  pool.unlink(INCOMING);

  async function open(path: string) {
    await pool.reserveMinimumCapacity(pool.getFileCount() + FREE_PLACES);
    const db = new pool.OpfsSAHPoolDb(path);
    // In this order: without the exclusive lock the log is refused without a word.
    db.exec("pragma locking_mode=exclusive");
    db.exec("pragma journal_mode=wal");
    db.exec("pragma synchronous=full");
    db.exec("pragma cache_size=-65536");
    return db;
  }

  return {
    open: (path) => open(`/${path}`),
    paths: () =>
      pool
        .getFileNames()
        .filter((name) => !/-(wal|journal)$/.test(name) && name !== INCOMING)
        .map((name) => name.slice(1)),
    read: (path) => pool.exportFile(`/${path}`) as Uint8Array<ArrayBuffer>,
    async openBytes(bytes) {
      await pool.reserveMinimumCapacity(pool.getFileCount() + FREE_PLACES);
      await pool.importDb(INCOMING, bytes);
      const db = new pool.OpfsSAHPoolDb(INCOMING);
      db.onclose = { after: () => pool.unlink(INCOMING) };
      return db;
    },
    remove: (path) => void pool.unlink(`/${path}`),
    release: () => void pool.pauseVfs(),
  };
}

let known: SAHPoolUtil | undefined;

async function openPool(sqlite: Sqlite3Static): Promise<SAHPoolUtil> {
  if (known) return known.unpauseVfs();
  const options = {
    directory: "databases",
    initialCapacity: 12,
    // Without this a pool that can't be opened, since an older page still holds its files, is DELETED.
    preserveOnInitFailure: true,
    forceReinitIfPreviouslyFailed: true,
  };
  known = await sqlite.installOpfsSAHPoolVfs(options);
  return known;
}
