import { deleteCookie, getSignedCookie, setSignedCookie } from "hono/cookie";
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

/** What servers with https called the cookie of a session before a neighbour could no longer set it. */
const FORMER_COOKIE = "__Secure-better-auth.session_token";

/**
 * Lets only signed-in readers through. Who erased their account may still learn that, and nothing else. One question to the
 * database tells all of it, since every request asks. Sessions that began before `renamedAt` go on under the cookie's new name.
 */
export function requireReader(accounts: Accounts, db: Kysely<Tables>, renamedAt: number) {
  return createMiddleware<ReaderEnv>(async (c, next) => {
    const { authCookies, secret, sessionConfig } = await accounts.$context;
    const { name, attributes } = authCookies.sessionToken;
    const token = await getSignedCookie(c, secret, name);
    const formerToken = token ? undefined : await getSignedCookie(c, secret, FORMER_COOKIE);
    const session = await db
      .selectFrom("session")
      .leftJoin("cloud_user", "cloud_user.uid", "session.userId")
      .select(["session.userId", "session.createdAt", "session.expiresAt"])
      .select(["cloud_user.uid", "cloud_user.is_deleted"])
      .where("session.token", "=", token || formerToken || "")
      .executeTakeFirst();
    const secondsLeft = session ? (new Date(session.expiresAt).getTime() - Date.now()) / 1000 : 0;
    const isPlanted = formerToken && session && new Date(session.createdAt).getTime() >= renamedAt;
    if (!session || secondsLeft <= 0 || isPlanted) return c.json({ error: "not-signed-in" }, 401);
    if (formerToken) {
      await setSignedCookie(c, name, formerToken, secret, attributes);
      deleteCookie(c, FORMER_COOKIE, { secure: true });
    }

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
