import { randomBytes } from "node:crypto";
import type { Kysely } from "kysely";
import type { Tables } from "./tables.ts";

/** Made once and kept in the database, so that all instances share it. */
export async function signingSecret(db: Kysely<Tables>): Promise<string> {
  const made = { name: "signing_secret", value: randomBytes(32).toString("base64url") };
  await db
    .insertInto("server_value")
    .values(made)
    .onConflict((conflict) => conflict.doNothing())
    .execute();
  const stored = db.selectFrom("server_value").select("value").where("name", "=", made.name);
  return (await stored.executeTakeFirstOrThrow()).value;
}
