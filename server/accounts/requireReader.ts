import { getSignedCookie } from "hono/cookie";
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

/**
 * Lets only signed-in readers through. Who erased their account may still learn that, and nothing else. One question to the
 * database tells all of it, since every request asks.
 */
export function requireReader(accounts: Accounts, db: Kysely<Tables>) {
  return createMiddleware<ReaderEnv>(async (c, next) => {
    const { authCookies, secret, sessionConfig } = await accounts.$context;
    const token = await getSignedCookie(c, secret, authCookies.sessionToken.name);
    const session = await db
      .selectFrom("session")
      .leftJoin("cloud_user", "cloud_user.uid", "session.userId")
      .select(["session.userId", "session.expiresAt", "cloud_user.uid", "cloud_user.is_deleted"])
      .where("session.token", "=", token || "")
      .executeTakeFirst();
    const secondsLeft = session ? (new Date(session.expiresAt).getTime() - Date.now()) / 1000 : 0;
    if (!session || secondsLeft <= 0) return c.json({ error: "not-signed-in" }, 401);

    const asksForNews = c.req.method === "GET" && ASKS_FOR_NEWS.includes(c.req.path);
    if (session.is_deleted && !asksForNews) return c.json({ error: "account-deleted" }, 403);
    if (!session.uid) {
      const insert = db.insertInto("cloud_user").values({ uid: session.userId });
      await insert.onConflict((conflict) => conflict.doNothing()).execute();
    }
    c.set("uid", session.userId);
    if (secondsLeft < sessionConfig.expiresIn - sessionConfig.updateAge) {
      // Asked for, it lasts longer, and so must its cookie.
      const { headers } = await accounts.api.getSession({ headers: c.req.raw.headers, returnHeaders: true });
      for (const cookie of headers.getSetCookie()) c.header("Set-Cookie", cookie, { append: true });
    }
    await next();
  });
}
