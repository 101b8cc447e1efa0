import { logError } from "./log";
import { forgetPictureUrl } from "./pictureUrls";
import { shrinkPicture } from "./shrinkPicture";

/**
 * Pictures from the web come through our server, which knows how to ask for them,
 * and stay on the device by their link, so that covers show without a network.
 */
const STORE = "web-pictures";
const MOST_AT_ONCE = 10;
/** For a picture with all its tries: one that never comes must not hold up the others. */
const MOST_MS = 30_000;
/** As large as a cover that the reader picks himself. */
const LIMITS = { maxWidth: 1024, maxHeight: 1024 };
/** Marks a kept picture as small enough. Older versions kept them in any size. */
const IS_SMALL = "X-Small";

const loads = new Map<string, Promise<Blob>>();
const waiting: (() => void)[] = [];
let running = 0;

const addressOf = (link: string) => `/picture?url=${encodeURIComponent(link.trim())}`;

/** Only safe pages have a store. */
const openStore = async () => ("caches" in globalThis ? caches.open(STORE) : undefined);

export function loadWebPicture(link: string): Promise<Blob> {
  const address = addressOf(link);
  const load = loads.get(address) ?? readOrFetch(address).finally(() => loads.delete(address));
  loads.set(address, load);
  return load;
}

export async function evictWebPicture(link: string): Promise<void> {
  forgetPictureUrl(link);
  await (await openStore())?.delete(addressOf(link));
}

async function readOrFetch(address: string): Promise<Blob> {
  // A full disk, on which not even an empty store opens, is no reason not to show it.
  const goOn = (error: unknown) => void logError("The store of pictures can't be used", error);
  const store = await openStore().catch(goOn);
  const kept = await store?.match(address).catch(goOn);
  if (kept?.headers.has(IS_SMALL)) return kept.blob();

  const picture = (await kept?.blob()) ?? (await inTurn(() => fetchPicture(address)));
  const small = await shrinkPicture(picture, LIMITS);
  const answer = new Response(small, { headers: { "Content-Type": small.type, [IS_SMALL]: "true" } });
  await store?.put(address, answer).catch(goOn);
  return small;
}

async function fetchPicture(address: string): Promise<Blob> {
  const signal = AbortSignal.timeout(MOST_MS);
  const tryOnce = async () => {
    const answer = await fetch(address, { cache: "no-store", signal });
    const type = answer.headers.get("Content-Type");
    if (!answer.ok || !type?.startsWith("image/")) throw new Error(`No picture: ${answer.status} ${type}`);
    return answer.blob();
  };
  return tryOnce().catch(tryOnce);
}

async function inTurn<T>(work: () => Promise<T>): Promise<T> {
  if (running === MOST_AT_ONCE) await new Promise<void>((start) => waiting.push(start));
  else running++;
  try {
    return await work();
  } finally {
    // The picture asked for last is the one that the reader has just scrolled to.
    const next = waiting.pop();
    if (next) next();
    else running--;
  }
}
