import sqlite3InitModule, { type Sqlite3Static } from "@sqlite.org/sqlite-wasm";

/** Starts the engine without the file systems that we don't use, and whose set-up would only complain. */
export function loadSqlite(): Promise<Sqlite3Static> {
  const vfs = { opfs: true, "opfs-vfs": true, "opfs-wl": true, kvvfs: true };
  // Whatever goes wrong is thrown too: the warnings would only say it twice.
  Object.assign(globalThis, { sqlite3ApiConfig: { warn: () => {}, disable: { vfs } } });
  return sqlite3InitModule();
}
