import { randomBytes } from "node:crypto";
import type { Kysely } from "kysely";
import type { Tables } from "./tables.ts";

/** Made once and kept in the database, so that all instances share it. */
export async function keptValue(db: Kysely<Tables>, name: string, make: () => string): Promise<string> {
  await db
    .insertInto("server_value")
    .values({ name, value: make() })
    .onConflict((conflict) => conflict.doNothing())
    .execute();
  const stored = db.selectFrom("server_value").select("value").where("name", "=", name);
  return (await stored.executeTakeFirstOrThrow()).value;
}

export function signingSecret(db: Kysely<Tables>): Promise<string> {
  return keptValue(db, "signing_secret", () => randomBytes(32).toString("base64url"));
}
