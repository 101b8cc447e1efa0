import { AppTab } from "@/platform/AppTab";
import type { SqlStatement } from "@/platform/database";
import { locate } from "@/platform/locator";
import { MainDatabase } from "../databases";
import { mainTable } from "../single/SingleRecordRepo";

/**
 * Puts a database that was made ready in the place of the live one: all of it, or nothing. Who is signed in on this device
 * stays signed in.
 */
export async function replaceLiveDatabase(
  incoming: MainDatabase,
  ...along: readonly SqlStatement[]
): Promise<void> {
  const main = locate(MainDatabase);
  const live = await main.database();
  const user = await live.query("select key, value from _main where key = 'real_user'");
  const db = await incoming.database();
  await db.write([
    { sql: "delete from _main where key = 'real_user'" },
    ...user.map((params) => ({ sql: mainTable.putSql, params })),
    ...along,
  ]);
  await incoming.close();
  await locate(AppTab).databases.copy(incoming.path, main.path);
}
