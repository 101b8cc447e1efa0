import { Hono } from "hono";
import { limitBody } from "../guards/limitBody.ts";
import { onlyTheApp } from "../guards/onlyTheApp.ts";
import { readMap } from "../readBody.ts";
import type { ServerSettings } from "../settings.ts";
import type { WakeUp, WakeUps } from "./WakeUps.ts";

/** Of the browsers' makers. Requests go nowhere else, whatever address an app names. */
const PUSH_SERVICES =
  /^(fcm\.googleapis\.com|([\w-]+\.)*push\.services\.mozilla\.com|([\w-]+\.)*push\.apple\.com|([\w-]+\.)*notify\.windows\.com)$/;

const MOST_TIMES = 60;
const HOUR_MS = 60 * 60 * 1000;
const DAY_MS = 24 * HOUR_MS;
const MOST_A_MINUTE = 60;

function isPushAddress(address: unknown): address is string {
  if (typeof address !== "string" || address.length > 1000) return false;
  const { protocol, hostname, port } = URL.parse(address) ?? {};
  return protocol === "https:" && port === "" && PUSH_SERVICES.test(hostname ?? "");
}

/** From now until a wake-up, and until it helps no more. Pages of older versions name the first alone. */
function readWait(wait: unknown): WakeUp | null {
  const [start, end] = Array.isArray(wait) ? wait : [wait, Number(wait) + HOUR_MS];
  const isWait = Number.isSafeInteger(start) && Number.isSafeInteger(end) && end - start <= 2 * DAY_MS;
  return isWait ? [Math.max(start, 0), end] : null;
}

/** An app without an account can be woken, too. */
export function wakeUpRoutes(wakeUps: WakeUps, publicKey: string, settings: ServerSettings) {
  return new Hono()
    .get("/key", (c) => c.text(publicKey))
    .put("/", onlyTheApp(MOST_A_MINUTE, settings), limitBody(16 * 1024), async (c) => {
      const { endpoint, waits } = await readMap(c);
      const read = Array.isArray(waits) && waits.length <= MOST_TIMES ? waits.map(readWait) : [null];
      if (!isPushAddress(endpoint) || read.includes(null)) return c.json({ error: "invalid" }, 400);
      // The device's clock may differ from ours.
      const now = Date.now();
      // A book can be lent for years. Nobody has to be woken that late whose app never asked again.
      const soon = (read as WakeUp[]).filter(([start]) => start < 400 * DAY_MS);
      await wakeUps.plan(
        endpoint,
        soon.map(([start, end]) => [now + start, now + end]),
      );
      return c.json({ ok: true });
    });
}
