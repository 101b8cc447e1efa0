import { lookup } from "node:dns";
import { get as getHttp, type IncomingMessage } from "node:http";
import { get as getHttps } from "node:https";
import { isIP, type LookupFunction } from "node:net";
import { pictureType } from "./pictureType.ts";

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

export type AddressCheck = (address: string) => boolean;

/** Fetches a picture from the web. `mayVisit` decides about every address before a connection to it is made. */
export async function fetchPicture(
  link: string,
  mayVisit: AddressCheck,
  signal: AbortSignal,
): Promise<Picture> {
  const end = AbortSignal.any([signal, AbortSignal.timeout(WHOLE_MS)]);
  let url = new URL(link);
  for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects++) {
    const answer = await request(url, mayVisit, end);
    const { statusCode = 0, headers } = answer;
    if (statusCode === 200) return readPicture(answer);

    answer.destroy();
    if (statusCode < 300 || statusCode > 399 || !headers.location) throw new Error(`Answered ${statusCode}`);
    url = new URL(headers.location, url);
  }
  throw new Error("Redirected too often");
}

function request(url: URL, mayVisit: AddressCheck, signal: AbortSignal): Promise<IncomingMessage> {
  if (url.protocol !== "http:" && url.protocol !== "https:")
    throw new Error(`Not a web address: ${url.protocol}`);
  // An address in place of a name is never looked up.
  const host = url.hostname.replace(/^\[|\]$/g, "");
  if (isIP(host) && !mayVisit(host)) throw new Error(`Not a public address: ${host}`);

  const get = url.protocol === "https:" ? getHttps : getHttp;
  return new Promise((resolve, reject) => {
    // A connection of its own: a shared one could have been opened without the check.
    const options = { headers, signal, timeout: SILENCE_MS, agent: false, lookup: checkedLookup(mayVisit) };
    const sent = get(url, options, resolve);
    sent.on("timeout", () => sent.destroy(new Error("No answer in time")));
    sent.on("error", reject);
  });
}

/** Hands over only checked addresses, so that the name cannot mean another machine between check and connection. */
function checkedLookup(mayVisit: AddressCheck): LookupFunction {
  return (name, options, answer) => {
    lookup(name, { ...options, all: true }, (error, found) => {
      const allowed = error ? [] : found.filter(({ address }) => mayVisit(address));
      const first = allowed[0];
      if (!first) return answer(error ?? new Error(`Not a public host: ${name}`), "");
      if (options.all) return answer(null, allowed);
      answer(null, first.address, first.family);
    });
  };
}

async function readPicture(answer: IncomingMessage): Promise<Picture> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of answer as AsyncIterable<Buffer>) {
    parts.push(part);
    size += part.length;
    if (size > MOST_BYTES) throw new Error("Too large");
  }
  const content = Buffer.concat(parts);
  const type = pictureType(content);
  if (!type) throw new Error("Not a picture");
  return { type, content };
}
