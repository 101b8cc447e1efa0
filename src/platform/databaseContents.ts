import type { Database, Sqlite3Static } from "@sqlite.org/sqlite-wasm";

/** A copy travels without its write-ahead log, and can't be opened while its header tells of one. */
export function markWithoutLog(bytes: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer> {
  return bytes.fill(1, 18, 20);
}

/** Throws for other files, and for an empty one, which the engine would take for an empty database. */
export function checkHeader(firstBytes: ArrayBuffer): void {
  const header = new TextDecoder("latin1").decode(firstBytes);
  if (header !== "SQLite format 3\0") throw new Error("This is no database");
}

/** Throws unless the database is whole. */
export function checkDatabase(db: Database): void {
  const found = db.selectValue("pragma quick_check(1)");
  if (found !== "ok") throw new Error(`The database is damaged: ${found}`);
}

/** Puts everything of one open database into another: all of it, or nothing. */
export function replaceContents({ capi }: Sqlite3Static, source: Database, target: Database): void {
  // A database with a write-ahead log keeps its page size, and takes only pages of that size.
  const pageSize = target.selectValue("pragma page_size");
  if (source.selectValue("pragma page_size") !== pageSize) {
    source.exec("pragma journal_mode=delete");
    source.exec(`pragma page_size=${pageSize}; vacuum`);
  }

  const backup = capi.sqlite3_backup_init(target, "main", source, "main");
  if (!backup) throw new Error(capi.sqlite3_errmsg(target));
  const copied = capi.sqlite3_backup_step(backup, -1);
  const finished = capi.sqlite3_backup_finish(backup);
  target.checkRc(finished || (copied === capi.SQLITE_DONE ? 0 : copied));
}
