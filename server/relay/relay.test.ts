import { createServer, IncomingMessage, type Server, ServerResponse } from "node:http";
import { type AddressInfo, Socket } from "node:net";
import { brotliCompressSync, gzipSync } from "node:zlib";
import { afterAll, beforeAll, expect, test } from "vitest";
import { RequestLimit } from "../guards/RequestLimit.ts";
import { isPublicAddress } from "../outside/publicAddress.ts";
import { readSettings } from "../settings.ts";
import { storeAddress } from "./bookStores.ts";
import { createRelay } from "./relay.ts";

const asked: { url?: string; method?: string; cookie?: string; host?: string; body: string }[] = [];
let store: Server;
let origin: string;

beforeAll(async () => {
  store = createServer(async (request, response) => {
    let body = "";
    for await (const part of request) body += part;
    const { url = "", method, headers } = request;
    asked.push({ url, method, cookie: headers.cookie, host: headers.host, body });
    if (url === "/page") {
      response.setHeader("Content-Type", "text/html; charset=euc-kr");
      response.setHeader("Set-Cookie", ["a=1", "b=2"]);
      response.end(Buffer.from([0xc3, 0xa5]));
    } else if (url === "/silent") return;
    else if (url === "/gzip") response.setHeader("Content-Encoding", "gzip").end(gzipSync("packed"));
    else if (url === "/br") response.setHeader("Content-Encoding", "br").end(brotliCompressSync("packed"));
    else if (url === "/huge") response.end(Buffer.alloc(5 * 1024 * 1024));
    else if (url.startsWith("/to?")) {
      response.writeHead(302, { Location: decodeURIComponent(url.slice(4)) }).end();
    } else response.writeHead(404).end("gone");
  });
  await new Promise<void>((listening) => store.listen(0, "127.0.0.1", listening));
  origin = `http://127.0.0.1:${(store.address() as AddressInfo).port}`;
});
afterAll(() => {
  store.closeAllConnections();
  store.close();
});

const findStore = (link: string) => (link.startsWith(origin) ? new URL(link) : undefined);
const open = (find = findStore, mayVisit = (_: string) => true) =>
  createRelay(readSettings({}), find, mayVisit);
const ask = (
  request: object,
  headers: Record<string, string> = { "Sec-Fetch-Site": "same-origin" },
  relay = open(),
  signal?: AbortSignal,
) => relay.request("/api/store", { method: "POST", body: JSON.stringify(request), headers, signal });
const told = (answer: Response) => JSON.parse(decodeURIComponent(answer.headers.get("Store-Answer")!));

test("what a store answers comes as it is, and never as a page of ours", async () => {
  const answer = await ask({ url: `${origin}/to?/page`, headers: { Cookie: "id=1", Host: "other.example" } });
  expect(answer.headers.get("Content-Type")).toBe("application/octet-stream");
  expect([...new Uint8Array(await answer.arrayBuffer())]).toEqual([0xc3, 0xa5]);
  expect(told(answer)).toMatchObject({
    status: 200,
    headers: { "content-type": "text/html; charset=euc-kr", "set-cookie": "a=1, b=2" },
  });
  expect(asked.at(-1)).toMatchObject({ url: "/page", cookie: "id=1", host: new URL(origin).host });
  expect(told(await ask({ url: `${origin}/gone` })).status).toBe(404);

  await ask({ url: `${origin}/form`, method: "POST", body: "a=1" });
  expect(asked.at(-1)).toMatchObject({ method: "POST", body: "a=1" });
});

test("only the app may ask, and only for book stores, also after a redirect", async () => {
  asked.length = 0;
  expect((await ask({ url: `${origin}/page` }, {})).status).toBe(403);
  expect((await ask({ url: `${origin}/page` }, { "Sec-Fetch-Site": "cross-site" })).status).toBe(403);
  for (const url of ["http://127.0.0.1:1/", "file:///etc/passwd", "", undefined]) {
    expect((await ask({ url })).status, url).toBe(502);
  }
  expect(asked).toEqual([]);
  const away = encodeURIComponent(`http://localhost:${new URL(origin).port}/page`);
  expect((await ask({ url: `${origin}/to?${away}` })).status).toBe(502);
  expect((await ask({ url: `${origin}/huge` })).status).toBe(502);
  expect(asked.map(({ url }) => url)).toEqual([`/to?${away}`, "/huge"]);
});

test("what comes packed is unpacked", async () => {
  for (const packing of ["gzip", "br"])
    expect(await (await ask({ url: `${origin}/${packing}` })).text()).toBe("packed");
});

test("a silent store keeps nobody from the others, and who has left keeps nobody from it", async () => {
  asked.length = 0;
  const elsewhere = origin.replace("127.0.0.1", "localhost");
  const relay = open((link) => new URL(link));
  const client = new AbortController();
  const slow = Array.from({ length: 40 }, () =>
    ask({ url: `${origin}/silent` }, undefined, relay, client.signal),
  );
  await expect.poll(() => asked.length).toBe(8);
  expect(told(await ask({ url: `${elsewhere}/gone` }, undefined, relay)).status).toBe(404);
  const waiting = ask({ url: `${origin}/gone` }, undefined, relay);
  client.abort();
  const left = Date.now();
  expect(told(await waiting).status).toBe(404);
  // Else each of them would be waited for, ten seconds long.
  expect(Date.now() - left).toBeLessThan(5_000);
  await Promise.all(slow);
  expect(asked).toHaveLength(10);
});

test("who takes none of a store's answers gets few of them, and all others theirs", async () => {
  asked.length = 0;
  const relay = createRelay({ ...readSettings({}), trustProxy: true }, findStore, () => true);
  const body = JSON.stringify({ url: `${origin}/gone` });
  const askFrom = (reader: string, env = {}) => {
    const headers = { "Sec-Fetch-Site": "same-origin", "X-Forwarded-For": reader };
    return relay.request("/api/store", { method: "POST", body, headers }, env);
  };
  const outgoing = new ServerResponse(new IncomingMessage(new Socket()));
  outgoing.setMaxListeners(0);
  const greedy = Array.from({ length: 12 }, () => askFrom("198.51.100.1", { outgoing }));
  await Promise.all(greedy.slice(0, 8));
  expect(told(await askFrom("198.51.100.2")).status).toBe(404);
  expect(asked).toHaveLength(9);
  outgoing.emit("close");
  await Promise.all(greedy);
});

test("a store's name leads to no machine of our own network", async () => {
  asked.length = 0;
  const inside = open((link) => new URL(link), isPublicAddress);
  for (const url of [origin, origin.replace("127.0.0.1", "localhost")])
    expect((await ask({ url }, undefined, inside)).status).toBe(502);
  expect(asked).toEqual([]);
});

test("the book stores are known by their whole names, and keys are added here", () => {
  const address = (link: string, keys = {}) => storeAddress(link, keys)?.href;
  expect(address("http://search.dangdang.com/?key=a")).toBe("https://search.dangdang.com/?key=a");
  const strangers = [
    "https://openlibrary.org.example/",
    "https://notopenlibrary.org/",
    "https://openlibrary.org:8443/",
    "https://me@openlibrary.org/",
    "ftp://openlibrary.org/",
  ];
  for (const link of strangers) expect(address(link), link).toBeUndefined();

  const withKey = "https://www.aladin.co.kr/ttb/api/ItemSearch.aspx?Query=a";
  expect(address(withKey)).toBeUndefined();
  expect(address(withKey, { aladin: "k&1" })).toBe(`${withKey}&ttbkey=k%261`);
});

test("who asks too often waits until his requests are paid for", () => {
  const limit = new RequestLimit(60);
  const asks = Array.from({ length: 61 }, () => limit.take("a", 0));
  expect(asks.filter((wait) => wait === 0)).toHaveLength(60);
  expect(asks.at(-1)).toBe(1);
  expect([limit.take("b", 0), limit.take("a", 1000), limit.take("a", 1000)]).toEqual([0, 0, 1]);
});
