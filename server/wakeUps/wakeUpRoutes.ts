import { Hono } from "hono";
import { bodyLimit } from "hono/body-limit";
import type { WakeUps } from "./WakeUps.ts";

/** Of the browsers' makers. Requests go nowhere else, whatever address an app names. */
const PUSH_SERVICES =
  /^(fcm\.googleapis\.com|([\w-]+\.)*push\.services\.mozilla\.com|([\w-]+\.)*push\.apple\.com|([\w-]+\.)*notify\.windows\.com)$/;

const MOST_TIMES = 60;
const LONGEST_MS = 40 * 24 * 60 * 60 * 1000;

function isPushAddress(address: unknown): address is string {
  if (typeof address !== "string" || address.length > 1000) return false;
  const { protocol, hostname, port } = URL.parse(address) ?? {};
  return protocol === "https:" && port === "" && PUSH_SERVICES.test(hostname ?? "");
}

/** An app without an account can be woken, too. */
export function wakeUpRoutes(wakeUps: WakeUps, publicKey: string) {
  return new Hono()
    .get("/key", (c) => c.text(publicKey))
    .put("/", bodyLimit({ maxSize: 16 * 1024 }), async (c) => {
      const { endpoint, waits } = await c.req.json().catch(() => ({}));
      const areWaits =
        Array.isArray(waits) &&
        waits.length <= MOST_TIMES &&
        waits.every((wait) => Number.isSafeInteger(wait) && wait <= LONGEST_MS);
      if (!isPushAddress(endpoint) || !areWaits) return c.json({ error: "invalid" }, 400);
      // The device's clock may differ from ours.
      const now = Date.now();
      await wakeUps.plan(
        endpoint,
        waits.map((wait) => now + Math.max(wait, 0)),
      );
      return c.json({ ok: true });
    });
}
