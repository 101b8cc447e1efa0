import type { Database, Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import { type DatabaseDisk, DatabaseEngine } from "../DatabaseEngine";
import type { DatabaseFiles } from "../database";
import { markWithoutLog, replaceContents } from "../databaseContents";
import { databaseFiles } from "../databaseFiles";
import { loadSqlite } from "../loadSqlite";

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

function memoryDisk(sqlite: Sqlite3Static): DatabaseDisk {
  const { oo1, capi, wasm } = sqlite;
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
    async write(path, content) {
      const bytes = new Uint8Array(await content.arrayBuffer());
      const incoming = new oo1.DB();
      const place = wasm.allocFromTypedArray(markWithoutLog(bytes));
      const flags = capi.SQLITE_DESERIALIZE_FREEONCLOSE | capi.SQLITE_DESERIALIZE_RESIZEABLE;
      incoming.checkRc(capi.sqlite3_deserialize(incoming, "main", place, bytes.length, bytes.length, flags));
      try {
        kept.set(path, connect(path));
        replaceContents(sqlite, incoming, kept.get(path)!);
      } finally {
        incoming.close();
      }
    },
    nameOf: (path) => root + path,
    remove(path) {
      kept.get(path)?.close();
      kept.delete(path);
    },
  };
}
