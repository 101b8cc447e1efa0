import type { Kysely } from "kysely";
import { DiskFiles } from "../files/DiskFiles.ts";
import type { FileStore } from "../files/FileStore.ts";
import { folderOf } from "../files/readerFiles.ts";
import { logFailure } from "./openDatabase.ts";
import { keptValue } from "./signingSecret.ts";
import type { Tables } from "./tables.ts";

const DAY_MS = 24 * 60 * 60 * 1000;
const TIDIED_AT = "tidied_at";
const CLOCKS_DIFFER_MS = 60 * 60 * 1000;

/** Once a day, and for the first time some minutes after the start. Gives what ends it. */
export function tidyUpDaily(work: () => Promise<void>): () => void {
  const run = () => work().catch((error) => logFailure("Not everything could be tidied up:", error));
  const first = setTimeout(run, 10 * 60_000).unref();
  const daily = setInterval(run, DAY_MS).unref();
  return () => {
    clearTimeout(first);
    clearInterval(daily);
  };
}

/** Removes what nobody asks for any more: old failure logs, files that were cut off, and replaced databases. */
export async function tidyUp(db: Kysely<Tables>, files: FileStore): Promise<void> {
  await db.deleteFrom("fail_log").where("expires_at", "<", Date.now()).execute();
  if (files instanceof DiskFiles) await files.deleteUnfinished(DAY_MS);
  // A database is replaced by a document that names the next one.
  const start = Date.now();
  const last = Number(await keptValue(db, TIDIED_AT, () => "0"));
  const changed = db
    .selectFrom("cloud_user")
    .select("uid")
    .where("doc_time", ">=", last - CLOCKS_DIFFER_MS);
  for (const { uid } of await changed.execute()) await removeOldDatabases(db, files, uid);
  await db
    .updateTable("server_value")
    .set({ value: String(start) })
    .where("name", "=", TIDIED_AT)
    .execute();
}

async function removeOldDatabases(db: Kysely<Tables>, files: FileStore, uid: string): Promise<void> {
  const databases = await files.list(`${folderOf(uid)}/db`);
  if (databases.length < 2) return;
  // Read after the list: a new version is uploaded before the document names it.
  const row = await db.selectFrom("cloud_user").select("doc").where("uid", "=", uid).executeTakeFirst();
  const { dbVersion = 0 } = JSON.parse(row?.doc ?? "{}");
  for (const { name } of databases) {
    // Versions are the times when they were begun: a younger one may be on its way in.
    if (Number(name) < dbVersion) await files.delete(`${folderOf(uid)}/db/${name}`);
  }
}
