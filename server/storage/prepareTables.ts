import { type Kysely, sql } from "kysely";
import type { CloudDatabase } from "./openDatabase.ts";
import type { Tables } from "./tables.ts";

const LOCK = 7_465_214;

/** Makes what is missing, while no other instance does the same. */
export async function prepareTables<T>(
  { db, type }: CloudDatabase,
  prepareOthers: () => Promise<T>,
): Promise<T> {
  if (type === "sqlite") {
    await createTables(db);
    return prepareOthers();
  }
  return db.connection().execute(async (connection) => {
    await sql`select pg_advisory_lock(${sql.lit(LOCK)})`.execute(connection);
    try {
      await createTables(db);
      return await prepareOthers();
    } finally {
      await sql`select pg_advisory_unlock(${sql.lit(LOCK)})`.execute(connection);
    }
  });
}

async function createTables(db: Kysely<Tables>): Promise<void> {
  const create = (name: keyof Tables) => db.schema.createTable(name).ifNotExists();
  await create("cloud_user")
    .addColumn("uid", "text", (column) => column.primaryKey())
    .addColumn("doc", "text")
    .addColumn("doc_time", "bigint", (column) => column.notNull().defaultTo(0))
    .addColumn("last_time", "bigint", (column) => column.notNull().defaultTo(0))
    .addColumn("is_deleted", "integer", (column) => column.notNull().defaultTo(0))
    .execute();
  await create("change")
    .addColumn("uid", "text", (column) => column.notNull())
    .addColumn("id", "text", (column) => column.notNull())
    .addColumn("uploaded_at", "bigint", (column) => column.notNull())
    .addColumn("doc", "text", (column) => column.notNull())
    .addPrimaryKeyConstraint("change_key", ["uid", "id"])
    .execute();
  await db.schema
    .createIndex("change_by_time")
    .ifNotExists()
    .unique()
    .on("change")
    .columns(["uid", "uploaded_at"])
    .execute();
  await create("device")
    .addColumn("uid", "text", (column) => column.notNull())
    .addColumn("id", "text", (column) => column.notNull())
    .addColumn("doc", "text", (column) => column.notNull())
    .addPrimaryKeyConstraint("device_key", ["uid", "id"])
    .execute();
  await create("fail_log")
    .addColumn("uid", "text", (column) => column.notNull())
    .addColumn("id", "text", (column) => column.notNull())
    .addColumn("doc", "text", (column) => column.notNull())
    .addColumn("expires_at", "bigint", (column) => column.notNull())
    .addPrimaryKeyConstraint("fail_log_key", ["uid", "id"])
    .execute();
  await create("backup")
    .addColumn("uid", "text", (column) => column.notNull())
    .addColumn("id", "text", (column) => column.primaryKey())
    .addColumn("kind", "text", (column) => column.notNull())
    .addColumn("made_at", "bigint", (column) => column.notNull())
    .addColumn("device", "text", (column) => column.notNull())
    .addColumn("reason", "text", (column) => column.notNull())
    .execute();
  await create("wake_up")
    .addColumn("endpoint", "text", (column) => column.notNull())
    .addColumn("time", "bigint", (column) => column.notNull())
    .addPrimaryKeyConstraint("wake_up_key", ["endpoint", "time"])
    .execute();
  await addColumn(db, "wake_up", "plan");
  await db.schema.createIndex("wake_up_by_time").ifNotExists().on("wake_up").column("time").execute();
  await create("room")
    .addColumn("uid", "text", (column) => column.notNull())
    .addColumn("id", "text", (column) => column.notNull())
    .addColumn("bytes", "bigint", (column) => column.notNull())
    .addColumn("time", "bigint", (column) => column.notNull())
    .addPrimaryKeyConstraint("room_key", ["uid", "id"])
    .execute();
  await create("server_value")
    .addColumn("name", "text", (column) => column.primaryKey())
    .addColumn("value", "text", (column) => column.notNull())
    .execute();
}

/** For what older versions didn't keep. */
async function addColumn(db: Kysely<Tables>, table: keyof Tables, column: string): Promise<void> {
  const tables = await db.introspection.getTables();
  const columns = tables.find(({ name }) => name === table)!.columns;
  if (columns.some(({ name }) => name === column)) return;
  await db.schema.alterTable(table).addColumn(column, "text").execute();
}
