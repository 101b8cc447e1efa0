import { createMiddleware } from "hono/factory";
import { clientAddress } from "../accounts/clientAddress.ts";
import type { ServerSettings } from "../settings.ts";
import { RequestLimit } from "./RequestLimit.ts";

/** For what costs something and needs no account: pages of this server may ask, from each place so many times a minute. */
export function onlyTheApp(mostAMinute: number, { trustProxy }: Pick<ServerSettings, "trustProxy">) {
  const limit = new RequestLimit(mostAMinute);
  return createMiddleware(async (c, next) => {
    // Browsers set it, and no page can change it.
    if (c.req.header("Sec-Fetch-Site") !== "same-origin") return c.json({ error: "foreign-page" }, 403);
    const wait = limit.take(clientAddress(c, trustProxy));
    if (wait === 0) return next();
    return c.json({ error: "too-many-requests" }, 429, { "Retry-After": String(wait) });
  });
}
