import { lookup } from "node:dns";
import { request as askHttp, type IncomingMessage } from "node:http";
import { request as askHttps } from "node:https";
import { isIP, type LookupFunction } from "node:net";

/** Decides about every address before a connection to it is made. */
export type AddressCheck = (address: string) => boolean;

export interface Visit {
  method?: string;
  headers: Record<string, string>;
  body?: string;
  /** How long it may say nothing. */
  silenceMs: number;
  signal: AbortSignal;
}

/** Asks another server, and follows none of its redirects. */
export function visit(
  url: URL,
  { method = "GET", headers, body, silenceMs, signal }: Visit,
  mayVisit: AddressCheck,
): Promise<IncomingMessage> {
  if (url.protocol !== "http:" && url.protocol !== "https:")
    throw new Error(`Not a web address: ${url.protocol}`);
  // An address in place of a name is never looked up.
  const host = url.hostname.replace(/^\[|\]$/g, "");
  if (isIP(host) && !mayVisit(host)) throw new Error(`Not a public address: ${host}`);

  const ask = url.protocol === "https:" ? askHttps : askHttp;
  return new Promise((resolve, reject) => {
    // A connection of its own: a shared one could have been opened without the check.
    const options = { method, headers, signal, timeout: silenceMs, agent: false };
    const sent = ask(url, { ...options, lookup: checkedLookup(mayVisit) }, resolve);
    sent.on("timeout", () => sent.destroy(new Error("No answer in time")));
    sent.on("error", reject);
    sent.end(body);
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

/** Fails as soon as there is more than so much. */
export async function readAll(
  content: AsyncIterable<Buffer>,
  mostBytes: number,
): Promise<Buffer<ArrayBuffer>> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of content) {
    parts.push(part);
    size += part.length;
    if (size > mostBytes) throw new Error("Too large");
  }
  return Buffer.concat(parts);
}
