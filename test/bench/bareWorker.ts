import type { Database } from "@sqlite.org/sqlite-wasm";
import { BookModel } from "@/model/books/BookModel";
import type { JsonMap } from "@/model/JsonMap";
import { NoteModel } from "@/model/notes/NoteModel";
import { loadSqlite } from "@/platform/loadSqlite";

/**
 * The engine alone, with the app's settings: the statements run here, and their time is taken here, without a message
 * in between. Each task names its database.
 */
export interface BareTask {
  id: number;
  database: string;
  sql: string;
  /** Each set of parameters is one run. */
  runs: unknown[][];
  /** A second statement for each run, in the same transaction. */
  also?: { sql: string; runs: unknown[][] };
  /** All runs in one transaction; otherwise each is safe on disk before the next begins. */
  together?: boolean;
  /** Whether the rows are read as records: each begins with key and JSON. */
  readRecords?: boolean;
}

export interface BareAnswer {
  id: number;
  ms: number;
}

const readers: Record<string, (map: JsonMap) => unknown> = {
  books: BookModel.fromJson,
  notes: NoteModel.fromJson,
};
const databases = new Map<string, Database>();
const pool = loadSqlite().then((sqlite) =>
  sqlite.installOpfsSAHPoolVfs({ name: "bare", directory: "bare", initialCapacity: 8 }),
);

async function open(name: string): Promise<Database> {
  const { OpfsSAHPoolDb } = await pool;
  const db = new OpfsSAHPoolDb(`/${name}`);
  db.exec(
    "pragma locking_mode=exclusive; pragma journal_mode=wal; pragma synchronous=full; pragma cache_size=-65536",
  );
  databases.set(name, db);
  return db;
}

async function run({ id, database, sql, runs, also, together, readRecords }: BareTask): Promise<BareAnswer> {
  const db = databases.get(database) ?? (await open(database));
  const statement = db.prepare(sql);
  const second = also && db.prepare(also.sql);
  // The log of a large batch is worked in later, as in the app.
  db.exec(`pragma wal_autocheckpoint=${together && runs.length >= 500 ? 0 : 1000}`);
  const start = performance.now();
  if (together) db.exec("begin immediate");
  for (const [index, params] of runs.entries()) {
    if (second) {
      second.bind(also.runs[index] as string[]).step();
      second.reset();
    }
    if (params.length > 0) statement.bind(params as string[]);
    const rows: unknown[][] = [];
    while (statement.step()) rows.push(statement.get([]));
    statement.reset();
    if (readRecords) for (const row of rows) readers[database]!(JSON.parse(row[1] as string));
  }
  if (together) db.exec("commit");
  const ms = performance.now() - start;
  statement.finalize();
  second?.finalize();
  if (together) db.exec("pragma wal_checkpoint(truncate)");
  return { id, ms };
}

let queue: Promise<void> = Promise.resolve();
self.onmessage = ({ data }: MessageEvent<BareTask>) => {
  queue = queue.then(async () => self.postMessage(await run(data)));
};
