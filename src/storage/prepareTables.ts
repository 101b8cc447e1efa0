/*
 * Brings the database in line with the declared tables. The layout each table was made with is
 * kept in _layouts; a table without an entry is created, and one whose layout differs is copied
 * record by record into a new table.
 */
import type { JsonMap } from "@/model/JsonMap";
import type { RecordKey } from "@/model/KeyedRecord";
import type { SqlDatabase, SqlStatement, SqlValue } from "@/platform/database";
import { logError } from "@/platform/log";
import type { StoreTable } from "./StoreTable";

const BATCH = 500;

/** Makes the tables that are missing, and makes those of another version anew from their records. */
export async function prepareTables(db: SqlDatabase, tables: readonly StoreTable[]): Promise<void> {
  await db.write([
    { sql: "create table if not exists _layouts (store text primary key, layout text not null)" },
  ]);
  const layouts = new Map((await db.query("select store, layout from _layouts")) as [string, string][]);
  const missing = tables.filter(({ name }) => !layouts.has(name));
  await db.write(missing.flatMap((table) => [{ sql: table.createSql() }, ...finishing(table)]));
  for (const table of tables) {
    // Tables just created are left out: the map was read before they existed, so they would look
    // outdated.
    if (!missing.includes(table) && layouts.get(table.name) !== table.layout) await makeAnew(db, table);
  }
  // Triggers come last because dropping a table drops its triggers too.
  await db.write(tables.flatMap((table) => table.triggerSqls.map((sql) => ({ sql }))));
}

function finishing(table: StoreTable): SqlStatement[] {
  return [
    ...table.finishingSqls().map((sql) => ({ sql })),
    { sql: "replace into _layouts values (?, ?)", params: [table.name, table.layout] },
  ];
}

/** The new table is filled beside the old one and takes its place when it is complete. */
async function makeAnew(db: SqlDatabase, table: StoreTable): Promise<void> {
  const fresh = `${table.name} anew`;
  // A half-filled copy from an interrupted run is dropped first.
  await db.write([{ sql: `drop table if exists "${fresh}"` }, { sql: table.createSql(fresh) }]);
  await copyRecords(db, table, fresh);
  // The new layout is noted only now, so a run that stops while copying starts over next time.
  await db.write([
    { sql: `drop table "${table.name}"` },
    { sql: `alter table "${fresh}" rename to "${table.name}"` },
    ...finishing(table),
  ]);
}

async function copyRecords(db: SqlDatabase, table: StoreTable, fresh: string): Promise<void> {
  let last: SqlValue = null;
  for (;;) {
    // Each batch starts after the last key of the one before: 1200 records come as 500, 500 and
    // 200, and the short batch ends the loop. Exactly 1000 need a third, empty one.
    const rows: SqlValue[][] = await db.query(
      `select key, value from "${table.name}" where ?1 is null or key > ?1 order by key limit ${BATCH}`,
      [last],
    );
    await db.writeMany(
      table.putSqlFor(fresh),
      rows.map(([key, value]) => columnsAnew(table, key as RecordKey, value as string)),
    );
    if (rows.length < BATCH) return;
    last = rows.at(-1)![0]!;
  }
}

/** A record that nobody can read keeps its place, and its text as it is. */
export function columnsAnew(table: StoreTable, key: RecordKey, value: string): SqlValue[] {
  try {
    // The last parameter is the record's text; the stored text replaces it, so only the derived
    // columns change.
    return [...table.putParams(key, JSON.parse(value) as JsonMap).slice(0, -1), value];
  } catch (error) {
    logError(`The record ${key} of "${table.name}" can't be read`, error);
    return [...table.putParams(key, {}).slice(0, -1), value];
  }
}
