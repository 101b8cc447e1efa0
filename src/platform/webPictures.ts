import { logError } from "./log";
import { forgetPictureUrl } from "./pictureUrls";

/**
 * Pictures from the web come through our server, which knows how to ask for them,
 * and stay on the device by their link, so that covers show without a network.
 */
const STORE = "web-pictures";
const MOST_AT_ONCE = 10;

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
  if (kept) return kept.blob();

  const answer = await inTurn(() => fetchPicture(address).catch(() => fetchPicture(address)));
  await store?.put(address, answer.clone()).catch(goOn);
  return answer.blob();
}

async function fetchPicture(address: string): Promise<Response> {
  const answer = await fetch(address, { cache: "no-store" });
  const type = answer.headers.get("Content-Type");
  if (!answer.ok || !type?.startsWith("image/")) throw new Error(`No picture: ${answer.status} ${type}`);
  return answer;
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
