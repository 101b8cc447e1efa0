import { Hono } from "hono";
import { bodyLimit } from "hono/body-limit";
import { clientAddress } from "../accounts/clientAddress.ts";
import type { ServerSettings } from "../settings.ts";
import { Turns } from "../Turns.ts";
import { askStore, type FindAddress, type StoreRequest } from "./askStore.ts";
import { storeAddress } from "./bookStores.ts";
import { RequestLimit } from "./RequestLimit.ts";

const MOST_A_MINUTE = 300;
const MOST_AT_ONCE = 32;

/** Asks the book stores for the app: a browser lets a page speak only to its own server. */
export function createRelay(
  { trustProxy, storeKeys }: ServerSettings,
  findAddress: FindAddress = (link) => storeAddress(link, storeKeys),
): Hono {
  const limit = new RequestLimit(MOST_A_MINUTE);
  const turns = new Turns(MOST_AT_ONCE);
  return new Hono().post("/api/store", bodyLimit({ maxSize: 64 * 1024 }), async (c) => {
    // Browsers set it, and no page can change it.
    if (c.req.header("Sec-Fetch-Site") !== "same-origin") return c.text("Only the app may ask.", 403);
    const wait = limit.take(clientAddress(c, trustProxy));
    if (wait > 0) return c.text("Too many searches at once.", 429, { "Retry-After": String(wait) });
    try {
      const request = readRequest(await c.req.json());
      const { content, ...answer } = await turns.take(c.req.raw.signal, () => askStore(request, findAddress));
      return c.body(content, 200, {
        // Never as what the store calls it: its page would belong to our address, and could read the reader's shelf.
        "Content-Type": "application/octet-stream",
        "Cache-Control": "no-store",
        "Store-Answer": encodeURIComponent(JSON.stringify(answer)),
      });
    } catch {
      return c.text("The book store can't be asked.", 502, { "Cache-Control": "no-store" });
    }
  });
}

function readRequest({ url, method, headers = {}, body }: Partial<StoreRequest>): StoreRequest {
  const isPost = method === "POST";
  return {
    url: String(url),
    method: isPost ? "POST" : "GET",
    headers,
    body: isPost ? String(body) : undefined,
  };
}
