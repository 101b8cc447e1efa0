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
  /^(host|connection|content-length|transfer-encoding|upgrade|te|trailer|expect|proxy-.*)$/i;

/** Asks a book store as its own pages would. Each redirect is looked at before it is followed. */
export async function askStore(request: StoreRequest, findAddress: FindAddress): Promise<StoreAnswer> {
  const signal = AbortSignal.timeout(WHOLE_MS);
  const headers = new Headers(Object.entries(request.headers).filter(([name]) => !OWN_HEADERS.test(name)));
  let { url, method, body } = request;
  for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects++) {
    const address = findAddress(url);
    if (!address) throw new Error("Not a book store");
    const answer = await fetch(address, { method, headers, body, signal, redirect: "manual" });
    const location = answer.headers.get("Location");
    if (answer.status < 300 || answer.status > 399 || !location) {
      return {
        status: answer.status,
        headers: readHeaders(answer.headers),
        content: await read(answer),
      };
    }

    await answer.body?.cancel();
    const next = new URL(location, address);
    if (next.host !== address.host) headers.delete("Cookie");
    if (answer.status < 307) {
      method = "GET";
      body = undefined;
    }
    url = next.href;
  }
  throw new Error("Redirected too often");
}

/** Cookies come in a header each; together they are read like any other. */
function readHeaders(headers: Headers): Record<string, string> {
  return Object.fromEntries([...new Set(headers.keys())].map((name) => [name, headers.get(name)!]));
}

async function read(answer: Response): Promise<Buffer<ArrayBuffer>> {
  const parts: Uint8Array[] = [];
  let size = 0;
  for await (const part of answer.body ?? []) {
    size += part.length;
    if (size > MOST_BYTES) throw new Error("Too large");
    parts.push(part);
  }
  return Buffer.concat(parts);
}
