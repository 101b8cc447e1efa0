import { Hono } from "hono";
import { bodyLimit } from "hono/body-limit";
import { clientAddress } from "../accounts/clientAddress.ts";
import { onlyTheApp } from "../guards/onlyTheApp.ts";
import { TurnsOfEach } from "../guards/Turns.ts";
import { takeWithAnswer } from "../guards/takeWithAnswer.ts";
import { isPublicAddress } from "../outside/publicAddress.ts";
import type { AddressCheck } from "../outside/visit.ts";
import { readMap } from "../readBody.ts";
import type { ServerSettings } from "../settings.ts";
import { askStore, type FindAddress, type StoreRequest } from "./askStore.ts";
import { storeAddress, storeOf } from "./bookStores.ts";

const MOST_A_MINUTE = 300;
/** Of each store: one that is silent keeps nobody from the others. */
const MOST_AT_ONCE = 8;

/** Asks the book stores for the app: a browser lets a page speak only to its own server. */
export function createRelay(
  { trustProxy, storeKeys }: ServerSettings,
  findAddress: FindAddress = (link) => storeAddress(link, storeKeys),
  mayVisit: AddressCheck = isPublicAddress,
): Hono {
  const limit = onlyTheApp(MOST_A_MINUTE, { trustProxy });
  const turns = new TurnsOfEach(MOST_AT_ONCE);
  /** Answers that aren't taken are held in memory. */
  const turnsOfReaders = new TurnsOfEach(MOST_AT_ONCE);
  return new Hono().post("/api/store", limit, bodyLimit({ maxSize: 64 * 1024 }), async (c) => {
    try {
      const request = readRequest(await readMap(c));
      const address = findAddress(request.url);
      if (!address) throw new Error("Not a book store");
      // Ends when the client leaves.
      const { signal } = c.req.raw;
      const store = storeOf(address);
      const askNext = () => turns.take(store, signal, () => askStore(request, findAddress, mayVisit, signal));
      const reader = `${clientAddress(c, trustProxy)} ${store}`;
      const { content, ...answer } = await takeWithAnswer(c, turnsOfReaders, reader, askNext);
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
