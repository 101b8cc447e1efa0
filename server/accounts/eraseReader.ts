import type { Kysely } from "kysely";
import type { ChangeLog } from "../changes/ChangeLog.ts";
import type { LiveNews } from "../changes/LiveNews.ts";
import type { FileStore } from "../files/FileStore.ts";
import { folderOf } from "../files/readerFiles.ts";
import type { Tables } from "../storage/tables.ts";
import type { Accounts } from "./createAccounts.ts";
import { write } from "./userDocument.ts";

interface Erasure {
  db: Kysely<Tables>;
  files: FileStore;
  changes: ChangeLog;
  news: LiveNews;
  accounts: Accounts;
}

/**
 * Erases all that a reader has here. His other devices may still ask for his document, which says no more than that; nobody
 * can sign in to the account again. Harmless to do once more, where it was cut short.
 */
export async function eraseReader(
  uid: string,
  { db, files, changes, news, accounts }: Erasure,
  device?: string,
): Promise<void> {
  await db.updateTable("cloud_user").set({ is_deleted: 1 }).where("uid", "=", uid).execute();
  await write(db, news, uid, device, () => ({ active: false }));
  const { internalAdapter } = await accounts.$context;
  await internalAdapter.deleteAccounts(uid);
  const email = `erased-${uid.toLowerCase()}@invalid.example`;
  await internalAdapter.updateUser(uid, { name: "", image: null, email, emailVerified: false });
  // By these alone the other devices learn of it; where they are is nobody's business any more.
  for (const { token } of await internalAdapter.listSessions(uid))
    await internalAdapter.updateSession(token, { ipAddress: "", userAgent: "" });
  await changes.delete(uid);
  for (const table of ["device", "fail_log", "backup", "room"] as const)
    await db.deleteFrom(table).where("uid", "=", uid).execute();
  await files.deleteFolder(folderOf(uid));
  await files.deleteFolder(`backups/${uid}`);
}

/** Once the last device has learnt of it, or its session has run out, nothing is left of a reader at all. */
export async function forgetErasedReaders(erasure: Erasure): Promise<void> {
  const { db, accounts } = erasure;
  const erased = await db.selectFrom("cloud_user").select("uid").where("is_deleted", "=", 1).execute();
  const { internalAdapter } = await accounts.$context;
  for (const { uid } of erased) {
    await eraseReader(uid, erasure);
    if ((await internalAdapter.listSessions(uid, { onlyActiveSessions: true })).length > 0) continue;
    await internalAdapter.deleteUser(uid);
    await db.deleteFrom("cloud_user").where("uid", "=", uid).execute();
  }
}
