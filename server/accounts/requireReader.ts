import { createMiddleware } from "hono/factory";
import type { Kysely } from "kysely";
import type { Tables } from "../storage/tables.ts";
import type { Accounts } from "./createAccounts.ts";

export interface ReaderEnv {
  Variables: {
    /** Of the signed-in reader: no route takes it from the request. */
    uid: string;
  };
}

/** By these a device learns that the account was deleted on another one. */
const ASKS_FOR_NEWS = ["/api/user", "/api/live"];

/** Lets only signed-in readers through. Who erased their account may still learn that, and nothing else. */
export function requireReader(accounts: Accounts, db: Kysely<Tables>) {
  return createMiddleware<ReaderEnv>(async (c, next) => {
    const { response: session, headers } = await accounts.api.getSession({
      headers: c.req.raw.headers,
      returnHeaders: true,
    });
    if (!session) return c.json({ error: "not-signed-in" }, 401);

    const { id } = session.user;
    const row = await db
      .selectFrom("cloud_user")
      .select("is_deleted")
      .where("uid", "=", id)
      .executeTakeFirst();
    const asksForNews = c.req.method === "GET" && ASKS_FOR_NEWS.includes(c.req.path);
    if (row?.is_deleted && !asksForNews) return c.json({ error: "account-deleted" }, 403);
    if (!row) {
      const insert = db.insertInto("cloud_user").values({ uid: id });
      await insert.onConflict((conflict) => conflict.doNothing()).execute();
    }
    c.set("uid", id);
    // The session lasts longer with each use, and so must its cookie.
    for (const cookie of headers.getSetCookie()) c.header("Set-Cookie", cookie, { append: true });
    await next();
  });
}
