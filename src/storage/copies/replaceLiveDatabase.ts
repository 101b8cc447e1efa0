import { AppTab } from "@/platform/AppTab";
import type { SqlStatement } from "@/platform/database";
import { locate } from "@/platform/locator";
import { MainDatabase } from "../databases";
import { mainTable } from "../single/SingleRecordRepo";
import { InitialSyncResultRepo, type InitialUploadResult } from "../sync/InitialSyncResultRepo";

/** Puts a database that was made ready in the place of the live one: all of it, or nothing. */
export async function takeLivePlace(ready: MainDatabase, ...along: readonly SqlStatement[]): Promise<void> {
  const db = await ready.database();
  await db.write([...along]);
  await ready.close();
  await locate(AppTab).databases.copy(ready.path, locate(MainDatabase).path);
}

/** Tells the data of a restore from those that were there before: only the former go to the account as a whole. */
function markRestored(id: number): SqlStatement {
  return { sql: mainTable.putSql, params: mainTable.putParams("restored", { id }) };
}

/** Forgets the upload of a restore that was cut short before it replaced anything. Else it counts, and nothing else does. */
export async function dropUndoneRestore(): Promise<void> {
  const results = locate(InitialSyncResultRepo);
  const { upload } = results;
  const noted = await upload.load();
  if (!noted?.restore_id) return;
  const db = await locate(MainDatabase).database();
  const [row] = await db.query("select value ->> 'id' from _main where key = 'restored'");
  // The reader has said whose books are to stay, whatever he was asked before.
  if (row?.[0] === noted.restore_id) return results.keepUploadAlone();
  if (noted.earlier) await upload.save(noted.earlier as InitialUploadResult);
  else await upload.clear();
}

const noteTime = `insert into sqlite_sequence (name, seq) select 'outgoing_deltas', ?
  where not exists (select 1 from sqlite_sequence where name = 'outgoing_deltas')`;

/** The same for one from elsewhere. Who is signed in on this device stays signed in. */
export async function replaceLiveDatabase(
  incoming: MainDatabase,
  ...along: readonly SqlStatement[]
): Promise<void> {
  const live = await locate(MainDatabase).database();
  const user = await live.query("select key, value from _main where key = 'real_user'");
  const upload = await locate(InitialSyncResultRepo).upload.load();
  const times = await live.query("select seq from sqlite_sequence where name = 'outgoing_deltas'");
  await takeLivePlace(
    incoming,
    // Changes are named by their time, and no name may come twice.
    ...times.flatMap((params) => [
      { sql: "update sqlite_sequence set seq = max(seq, ?) where name = 'outgoing_deltas'", params },
      { sql: noteTime, params },
    ]),
    { sql: "delete from _main where key = 'real_user'" },
    ...user.map((params) => ({ sql: mainTable.putSql, params })),
    ...(upload?.restore_id ? [markRestored(upload.restore_id)] : []),
    ...along,
  );
}
