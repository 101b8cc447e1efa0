import type { SqlDatabase } from "@/platform/database";
import type { StoreTable } from "../StoreTable";

/**
 * Lets all tables be made anew from their records that are not what the live database has, whatever a database from outside
 * says of them. Else the reader could get a shelf that opens, and then fails.
 */
export async function distrustTables(
  incoming: SqlDatabase,
  live: SqlDatabase,
  stores: readonly StoreTable[],
): Promise<void> {
  const found = await schemaOf(incoming);
  const differing = [...(await schemaOf(live))].flatMap(([name, sql]) =>
    found.get(name) === sql ? [] : [name],
  );
  // What lies beside a store is made with it.
  const isBeside = differing.some((name) => stores.every((store) => store.name !== name));
  const names = isBeside ? stores.map(({ name }) => name) : differing;
  await incoming.write(
    names.map((name) => ({ sql: "update _layouts set layout = '' where store = ?", params: [name] })),
  );
}

/** Each table with its indexes. */
async function schemaOf(db: SqlDatabase): Promise<Map<string, string>> {
  const rows = await db.query(
    `select tbl_name, group_concat(sql, ';') from (select * from sqlite_schema order by name)
      where tbl_name not like 'sqlite_%' group by tbl_name`,
  );
  return new Map(rows as [string, string][]);
}
