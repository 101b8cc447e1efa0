import type { IncomingMessage } from "node:http";
import { pipeline } from "node:stream";
import { createBrotliDecompress, createGunzip } from "node:zlib";
import { type AddressCheck, readAll, visit } from "../outside/visit.ts";

/** Finds the address to ask for a link; nothing for one that must not be visited. */
export type FindAddress = (link: string) => URL | undefined;

export interface StoreRequest {
  url: string;
  method: "GET" | "POST";
  headers: Record<string, string>;
  body?: string;
}

export interface StoreAnswer {
  status: number;
  headers: Record<string, string>;
  content: Buffer<ArrayBuffer>;
}

const MOST_BYTES = 4 * 1024 * 1024;
const MOST_REDIRECTS = 5;
const WHOLE_MS = 10_000;
/** They belong to the connection, which is ours. */
const OWN_HEADERS =
  /^(host|connection|content-length|transfer-encoding|upgrade|te|trailer|expect|accept-encoding|proxy-.*)$/i;

/** Asks a book store as its own pages would. Each redirect is looked at before it is followed. */
export async function askStore(
  request: StoreRequest,
  findAddress: FindAddress,
  mayVisit: AddressCheck,
  client: AbortSignal,
): Promise<StoreAnswer> {
  const signal = AbortSignal.any([client, AbortSignal.timeout(WHOLE_MS)]);
  const headers = new Headers(Object.entries(request.headers).filter(([name]) => !OWN_HEADERS.test(name)));
  headers.set("Accept-Encoding", "gzip, br");
  let { url, method, body } = request;
  for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects++) {
    const address = findAddress(url);
    if (!address) throw new Error("Not a book store");
    const visited = { method, headers: Object.fromEntries(headers), body, silenceMs: WHOLE_MS, signal };
    const answer = await visit(address, visited, mayVisit);
    const { statusCode: status = 0, headers: told } = answer;
    if (status < 300 || status > 399 || !told.location) {
      return { status, headers: readHeaders(told), content: await readAll(unpacked(answer), MOST_BYTES) };
    }

    answer.destroy();
    const next = new URL(told.location, address);
    if (next.host !== address.host) headers.delete("Cookie");
    if (status < 307) {
      method = "GET";
      body = undefined;
    }
    url = next.href;
  }
  throw new Error("Redirected too often");
}

/** Cookies come in a header each; together they are read like any other. */
function readHeaders(headers: IncomingMessage["headers"]): Record<string, string> {
  return Object.fromEntries(
    Object.entries(headers).map(([name, value]) => [name, [value].flat().join(", ")]),
  );
}

function unpacked(answer: IncomingMessage): AsyncIterable<Buffer> {
  const packing = answer.headers["content-encoding"];
  if (packing !== "gzip" && packing !== "br") return answer;
  return pipeline(answer, packing === "br" ? createBrotliDecompress() : createGunzip(), () => {});
}
