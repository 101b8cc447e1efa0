import type { Transaction } from "kysely";
import type { Tables } from "./tables.ts";

/** Keeps all others of this reader waiting until the transaction is done. Writes nothing new. */
export async function lockReader(transaction: Transaction<Tables>, uid: string): Promise<void> {
  await transaction
    .updateTable("cloud_user")
    .set(({ ref }) => ({ doc_time: ref("doc_time") }))
    .where("uid", "=", uid)
    .execute();
}
