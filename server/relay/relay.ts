import { Hono } from "hono";
import { bodyLimit } from "hono/body-limit";
import { onlyTheApp } from "../onlyTheApp.ts";
import type { ServerSettings } from "../settings.ts";
import { Turns } from "../Turns.ts";
import { askStore, type FindAddress, type StoreRequest } from "./askStore.ts";
import { storeAddress } from "./bookStores.ts";

const MOST_A_MINUTE = 300;
const MOST_AT_ONCE = 32;

/** Asks the book stores for the app: a browser lets a page speak only to its own server. */
export function createRelay(
  { trustProxy, storeKeys }: ServerSettings,
  findAddress: FindAddress = (link) => storeAddress(link, storeKeys),
): Hono {
  const limit = onlyTheApp(MOST_A_MINUTE, { trustProxy });
  const turns = new Turns(MOST_AT_ONCE);
  return new Hono().post("/api/store", limit, bodyLimit({ maxSize: 64 * 1024 }), async (c) => {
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
