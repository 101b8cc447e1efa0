import { AppTab } from "@/platform/AppTab";
import type { SqlDatabase } from "@/platform/database";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { translate } from "@/text/texts";
import { MainDatabase } from "../databases";
import { BackupFileError } from "./BackupFileError";
import { distrustTables } from "./distrustTables";
import { incomingDatabase } from "./places";
import { readPlainDatabase } from "./readPlainDatabase";

/**
 * Makes a database from outside ready beside the live one, and hands it to the work. One of another program is refused;
 * an older one of ours gets the present tables.
 */
export async function withIncomingDatabase<R>(
  content: Blob,
  work: (incoming: MainDatabase) => Promise<R>,
): Promise<R> {
  const { databases } = locate(AppTab);
  const isPlain = (await content.slice(0, 6).text()) !== "SQLite";
  try {
    if (isPlain) await databases.remove(incomingDatabase);
    else {
      await databases.put(incomingDatabase, content);
      const found = await databases.open(incomingDatabase);
      await checkOrigin(found);
      const live = locate(MainDatabase);
      await distrustTables(found, await live.database(), live.tables);
    }
    const incoming = new MainDatabase(databases.open, incomingDatabase);
    const db = await incoming.database();
    if (isPlain) await readPlainDatabase(content, incoming);
    // Changes that waited when the copy was made were sent long ago, or belong to data that is gone.
    await db.write([
      { sql: "delete from outgoing_deltas" },
      { sql: "delete from _main where key = 'restoring'" },
    ]);
    return await work(incoming);
  } finally {
    // The next start removes what can't be removed now.
    await databases.remove(incomingDatabase).catch((error) => logError("A copy was left behind", error));
  }
}

/** Any sound database would else become an empty shelf, and its triggers and views would go on living there. */
async function checkOrigin(db: SqlDatabase): Promise<void> {
  const count = async (what: string) => (await db.query(`select count(*) from ${what}`))[0]![0] as number;
  const strange = await count(
    "sqlite_schema where type in ('trigger', 'view') or sql like 'create virtual%'",
  );
  const isKnown = await count("sqlite_schema where type = 'table' and name = '_layouts'");
  const isOurs = isKnown > 0 && (await count("_layouts where store = 'books'")) > 0;
  if (strange > 0 || !isOurs) throw new BackupFileError(translate("import.error.noDatabaseInZip"));
}
