import { answerPush } from "@/platform/answerPush";
import { showDueNotices } from "@/platform/plannedNotices";
import { followTimer } from "@/timer/display/timerNotification";

declare const self: ServiceWorkerGlobalScope;

/** Every file of this build by its address, with the fingerprint of its content. The server writes it in. */
declare const BUILT_FILES: Record<string, string>;

/**
 * Keeps the whole app on the device. Files are kept by address and fingerprint, so a new version only fetches
 * what has changed, and the running one keeps all of its own files until its last page is closed.
 */
const STORE = "app-files";

/**
 * Large files that few readers need all of, such as fonts: each is kept when it is first used. What is in them is told
 * by their names, so a kept one is never out of date.
 */
const LATER = "/assets/later/";
const LATER_STORE = "later-files";

const storedAs = (address: string) => `${address}?${BUILT_FILES[address]}`;

self.addEventListener("install", (event) => {
  event.waitUntil(navigator.locks.request(STORE, storeFiles));
});

self.addEventListener("activate", (event) => {
  event.waitUntil(navigator.locks.request(STORE, dropOldFiles).then(() => self.clients.claim()));
});

self.addEventListener("fetch", (event) => {
  const { origin, pathname } = new URL(event.request.url);
  const address = pathname === "/" ? "/index.html" : pathname;
  if (origin !== self.location.origin) return;
  if (Object.hasOwn(BUILT_FILES, address)) event.respondWith(readFile(event.request, address));
  else if (address.startsWith(LATER)) event.respondWith(readLaterFile(address));
  // A language that has no texts yet: the start must not wait for a slow network to say so.
  else if (address.startsWith("/res/")) event.respondWith(new Response(null, { status: 404 }));
});

// Some browsers wake an installed app up from time to time.
self.addEventListener("periodicsync", (event) => {
  (event as ExtendableEvent).waitUntil(showDueNotices(self.registration));
});

// Our server knows when something is due, and nothing of what it is.
self.addEventListener("push", (event) => event.waitUntil(answerPush(self.registration)));

followTimer();

async function storeFiles() {
  const store = await caches.open(STORE);
  const missing = Object.keys(BUILT_FILES);
  const fetchNext = async () => {
    for (let address = missing.pop(); address; address = missing.pop()) {
      if (await store.match(storedAs(address))) continue;
      const answer = await fetch(address, { cache: "no-cache" });
      // A server that was renewed meanwhile has files of the next version: better to try again later than to mix.
      const isOfThisBuild = answer.headers.get("ETag")?.includes(BUILT_FILES[address]!) ?? true;
      if (!answer.ok || !isOfThisBuild) throw new Error(`${address} was not delivered as it was built`);
      await store.put(storedAs(address), answer);
    }
  };
  await Promise.all(Array.from({ length: 6 }, fetchNext));
}

async function dropOldFiles() {
  // A newer version is arriving and counts on files that are here already.
  if (self.registration.installing) return;
  const store = await caches.open(STORE);
  const current = new Set(
    Object.keys(BUILT_FILES).map((address) => new URL(storedAs(address), self.location.origin).href),
  );
  for (const request of await store.keys()) if (!current.has(request.url)) await store.delete(request);
}

async function readFile(request: Request, address: string): Promise<Response> {
  const store = await caches.open(STORE);
  return (await store.match(storedAs(address))) ?? fetch(request);
}

async function readLaterFile(address: string): Promise<Response> {
  const store = await caches.open(LATER_STORE);
  const kept = await store.match(address);
  if (kept) return kept;
  const answer = await fetch(address);
  // A full disk must not keep the reader from using it.
  if (answer.ok) await store.put(address, answer.clone()).catch(() => {});
  return answer;
}
