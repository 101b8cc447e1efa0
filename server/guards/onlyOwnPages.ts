import type { Context } from "hono";
import { createMiddleware } from "hono/factory";

/** Where readers come back from other sites, such as the one that they sign in with, which sends a form. */
const WAY_BACK = "/api/auth/callback/";

/**
 * Browsers send a reader's cookies along when a page of a neighbouring address asks, or of another port. Such a page may
 * change nothing here.
 */
export const onlyOwnPages = (address: string) =>
  createMiddleware(async (c, next) => {
    const changesNothing = ["GET", "HEAD"].includes(c.req.method) || c.req.path.startsWith(WAY_BACK);
    if (changesNothing || isOwnPage(c, address)) return next();
    return c.json({ error: "foreign-page" }, 403);
  });

/** Browsers say what kind of page asks, and no page can change that. Older ones, and those without https, name it. */
function isOwnPage(c: Context, address: string): boolean {
  const site = c.req.header("Sec-Fetch-Site");
  if (site) return site === "same-origin" || site === "none";
  const origin = c.req.header("Origin");
  return !origin || origin === address || URL.parse(origin)?.host === new URL(c.req.url).host;
}
