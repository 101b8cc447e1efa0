import { randomUUID } from "node:crypto";
import { type Context, Hono } from "hono";
import { deleteCookie, getCookie, setCookie } from "hono/cookie";
import type { CookieOptions } from "hono/utils/cookie";
import { onlyOwnPages } from "../guards/onlyOwnPages.ts";
import type { GoogleSettings, ServerSettings } from "../settings.ts";

const SCOPES = "openid email profile https://www.googleapis.com/auth/drive.appdata";
const PATH = "/api/drive";
const DAY = 24 * 60 * 60;

interface TokenAnswer {
  access_token: string;
  expires_in: number;
  refresh_token?: string;
  /** Who the reader is, signed. It comes straight from Google, so nobody can have changed it. */
  id_token?: string;
}

/**
 * Lets the app reach the reader's own Google Drive. Google gives a page no lasting access, so the server asks for it; it keeps
 * nothing: the token lies in a cookie that no script can read.
 */
export function connectDrive({ google, address }: Pick<ServerSettings, "google" | "address">): Hono {
  const drive = new Hono();
  if (!google) return drive.all("*", (c) => c.json({ error: "not-offered" }, 404));

  const returnAddress = `${address}${PATH}/done`;
  // A neighbour could lay one of its own in the place of any other cookie, and get the reader's backups.
  const prefix = address.startsWith("https:") ? "host" : undefined;
  const cookie: CookieOptions = { path: PATH, httpOnly: true, secure: true, prefix };
  const keepToken = (c: Context, token: string) =>
    setCookie(c, "drive", token, { ...cookie, sameSite: "Strict", maxAge: 400 * DAY });

  return drive
    .use(onlyOwnPages(address))
    .use(async (c, next) => {
      c.header("Cache-Control", "no-store");
      await next();
    })
    .get("/start", (c) => {
      const state = randomUUID();
      // The way back begins at Google, where a strict cookie would stay behind.
      setCookie(c, "drive_state", state, { ...cookie, sameSite: "Lax", maxAge: 600 });
      const query = new URLSearchParams({
        client_id: google.clientId,
        redirect_uri: returnAddress,
        scope: SCOPES,
        state,
        response_type: "code",
        access_type: "offline",
        prompt: "consent select_account",
      });
      return c.redirect(`${google.accounts}/o/oauth2/v2/auth?${query}`);
    })
    .get("/done", async (c) => {
      const { state, code } = c.req.query();
      const isOurs = state !== undefined && state === getCookie(c, "drive_state", prefix);
      deleteCookie(c, "drive_state", cookie);
      if (!isOurs || !code) return c.redirect("/window-done.html#refused");
      const answer = await askForToken(google, {
        grant_type: "authorization_code",
        code,
        redirect_uri: returnAddress,
      }).catch(() => null);
      if (!answer?.refresh_token) return c.redirect("/window-done.html#failed");
      keepToken(c, answer.refresh_token);
      return c.redirect("/window-done.html#done");
    })
    .post("/token", async (c) => {
      const token = getCookie(c, "drive", prefix);
      if (!token) return c.json({ error: "no-account" }, 401);
      try {
        const answer = await askForToken(google, { grant_type: "refresh_token", refresh_token: token });
        if (!answer) {
          deleteCookie(c, "drive", cookie);
          return c.json({ error: "no-account" }, 401);
        }
        keepToken(c, answer.refresh_token ?? token);
        const { access_token: accessToken, expires_in: seconds } = answer;
        return c.json({ accessToken, seconds, api: google.api, account: accountIn(answer) });
      } catch (error) {
        console.error("Google gives no access to a drive:", error);
        return c.json({ error: "no-answer" }, 502);
      }
    })
    .post("/leave", async (c) => {
      const token = getCookie(c, "drive", prefix);
      deleteCookie(c, "drive", cookie);
      if (token && c.req.query("revoke") !== undefined) {
        await fetch(`${google.tokens}/revoke`, {
          method: "POST",
          body: new URLSearchParams({ token }),
        }).catch(() => {});
      }
      return c.json({ ok: true });
    });
}

/** Null when the reader has taken the access back. */
async function askForToken(
  { tokens, clientId, clientSecret }: GoogleSettings,
  request: Record<string, string>,
): Promise<TokenAnswer | null> {
  const answer = await fetch(`${tokens}/token`, {
    method: "POST",
    body: new URLSearchParams({ ...request, client_id: clientId, client_secret: clientSecret }),
    signal: AbortSignal.timeout(20_000),
  });
  if (answer.ok) return (await answer.json()) as TokenAnswer;
  const { error } = (await answer.json().catch(() => ({}))) as { error?: string };
  if (error === "invalid_grant") return null;
  throw new Error(`Google answered ${answer.status}: ${error}`);
}

function accountIn({ id_token = "" }: TokenAnswer) {
  try {
    const claims = JSON.parse(Buffer.from(id_token.split(".")[1] ?? "", "base64url").toString());
    const text = (value: unknown) => (typeof value === "string" ? value : "");
    return { email: text(claims.email), name: text(claims.name), photo: text(claims.picture) };
  } catch {
    return { email: "", name: "", photo: "" };
  }
}
