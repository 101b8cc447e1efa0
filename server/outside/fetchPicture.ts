import type { IncomingMessage } from "node:http";
import { pictureType } from "./pictureType.ts";
import { type AddressCheck, readAll, visit } from "./visit.ts";

const MOST_BYTES = 15 * 1024 * 1024;
const MOST_REDIRECTS = 5;
const SILENCE_MS = 5_000;
const WHOLE_MS = 20_000;

// Some shops give their covers to phones only.
const headers = {
  "User-Agent":
    "Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/122.0.0.0 Mobile Safari/537.36",
  Accept: "image/*",
};

export interface Picture {
  type: string;
  content: Buffer<ArrayBuffer>;
}

/** Fetches a picture from the web. */
export async function fetchPicture(
  link: string,
  mayVisit: AddressCheck,
  signal: AbortSignal,
): Promise<Picture> {
  const end = AbortSignal.any([signal, AbortSignal.timeout(WHOLE_MS)]);
  let url = new URL(link);
  for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects++) {
    const answer = await visit(url, { headers, silenceMs: SILENCE_MS, signal: end }, mayVisit);
    const { statusCode = 0, headers: told } = answer;
    if (statusCode === 200) return readPicture(answer);

    answer.destroy();
    if (statusCode < 300 || statusCode > 399 || !told.location) throw new Error(`Answered ${statusCode}`);
    url = new URL(told.location, url);
  }
  throw new Error("Redirected too often");
}

async function readPicture(answer: IncomingMessage): Promise<Picture> {
  const content = await readAll(answer, MOST_BYTES);
  const type = pictureType(content);
  if (!type) throw new Error("Not a picture");
  return { type, content };
}
