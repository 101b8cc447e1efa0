import type { Database, Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import { type DatabaseDisk, DatabaseEngine } from "./DatabaseEngine";
import type { DatabaseFiles } from "./database";
import { markWithoutLog } from "./databaseContents";
import { databaseFiles } from "./databaseFiles";
import { loadSqlite } from "./loadSqlite";

let disks = 0;
const loadEngine = loadSqlite();

/**
 * Databases in memory for tests, on the engine that the app runs. Each call gives a disk of its own;
 * a database that is closed and opened again still holds what was written.
 */
export function memoryDatabases(): DatabaseFiles {
  const engine = loadEngine.then((sqlite) => new DatabaseEngine(sqlite, memoryDisk(sqlite)));
  let queue: Promise<unknown> = engine;
  return databaseFiles((method, ...args) => {
    const answer = queue.then(async () => {
      const target = (await engine) as unknown as Record<string, (...args: unknown[]) => unknown>;
      return target[method]!(...args);
    });
    queue = answer.catch(() => {});
    return answer as Promise<never>;
  });
}

function memoryDisk({ oo1, capi, wasm }: Sqlite3Static): DatabaseDisk {
  const root = `/disk${disks++}/`;
  const connect = (path: string) => new oo1.DB({ filename: root + path, flags: "c", vfs: "memdb" });
  /** The engine forgets a file in memory with its last connection: these stay open. */
  const kept = new Map<string, Database>();

  return {
    async open(path) {
      if (!kept.has(path)) kept.set(path, connect(path));
      return connect(path);
    },
    paths: () => [...kept.keys()],
    read: (path) => capi.sqlite3_js_db_export(kept.get(path)!),
    async openBytes(bytes) {
      const db = new oo1.DB();
      const place = wasm.allocFromTypedArray(markWithoutLog(new Uint8Array(bytes)));
      const flags = capi.SQLITE_DESERIALIZE_FREEONCLOSE | capi.SQLITE_DESERIALIZE_RESIZEABLE;
      db.checkRc(capi.sqlite3_deserialize(db, "main", place, bytes.length, bytes.length, flags));
      return db;
    },
    remove(path) {
      kept.get(path)?.close();
      kept.delete(path);
    },
  };
}
