import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { afterAll, beforeAll, expect, test } from "vitest";
import { readSettings } from "../settings.ts";
import { outsideRoutes } from "./outsideRoutes.ts";
import { isPublicAddress } from "./publicAddress.ts";
import type { AddressCheck } from "./visit.ts";

const png = Buffer.from("89504e470d0a1a0a0000000d49484452", "hex");
const asked: { path: string; agent?: string; accept?: string }[] = [];
let web: Server;
let port: number;

beforeAll(async () => {
  web = createServer((request, response) => {
    const path = request.url ?? "";
    asked.push({ path, agent: request.headers["user-agent"], accept: request.headers.accept });
    if (path === "/cover.jpg") response.end(png);
    else if (path === "/page") response.setHeader("Content-Type", "image/png").end("<html></html>");
    else if (path === "/drawing.svg") response.setHeader("Content-Type", "image/svg+xml").end("<svg></svg>");
    else if (path === "/gone") response.writeHead(404).end(png);
    else if (path === "/huge") response.end(Buffer.concat([png, Buffer.alloc(16 * 1024 * 1024)]));
    else if (path === "/cut") response.setHeader("Content-Length", 5000).write(png, () => response.destroy());
    else if (path === "/silent") response.write(png);
    else if (path === "/loop") response.writeHead(302, { Location: "/loop" }).end();
    else if (path.startsWith("/to?"))
      response.writeHead(302, { Location: decodeURIComponent(path.slice(4)) }).end();
    else response.end();
  });
  await new Promise<void>((listening) => web.listen(0, "127.0.0.1", listening));
  port = (web.address() as AddressInfo).port;
});

afterAll(() => {
  web.closeAllConnections();
  web.close();
});

const isHere: AddressCheck = (address) => address === "127.0.0.1";
const picture = (link: string) => `/picture?url=${encodeURIComponent(link)}`;
const open = (mayVisit: AddressCheck) => outsideRoutes(readSettings({}), mayVisit);
const askFor = (link: string, mayVisit = isHere) => open(mayVisit).request(picture(link));

test("a picture comes with its true type, asked for as a phone would", async () => {
  const answer = await askFor(`http://127.0.0.1:${port}/to?/cover.jpg`);
  expect(answer.status).toBe(200);
  expect(answer.headers.get("Content-Type")).toBe("image/png");
  expect(Buffer.from(await answer.arrayBuffer())).toEqual(png);
  expect(asked.at(-1)).toMatchObject({
    path: "/cover.jpg",
    agent: expect.stringContaining("Mobile"),
    accept: "image/*",
  });
});

test.each(["/page", "/drawing.svg", "/gone", "/huge", "/cut", "/silent", "/loop"])(
  "%s is no picture",
  async (path) => {
    expect((await askFor(`http://127.0.0.1:${port}${path}`)).status).toBe(502);
  },
);

test("a reader's slow pictures wait for each other and keep no other reader waiting; left ones make room", async () => {
  asked.length = 0;
  const server = outsideRoutes({ ...readSettings({}), trustProxy: true }, isHere);
  const client = new AbortController();
  const ask = (path: string, reader: string, signal?: AbortSignal) =>
    server.request(picture(`http://127.0.0.1:${port}${path}`), {
      signal,
      headers: { "X-Forwarded-For": reader },
    });
  const slow = Array.from({ length: 40 }, () => ask("/silent", "2001:db8::1", client.signal));
  await expect.poll(() => asked.length).toBe(6);
  // Whoever has one such address has many.
  const own = ask("/cover.jpg", "2001:db8::2");
  expect((await ask("/cover.jpg", "198.51.100.1")).status).toBe(200);
  expect(asked).toHaveLength(7);
  client.abort();
  expect((await own).status).toBe(200);
  await Promise.all(slow);
  expect(asked).toHaveLength(8);
  await expect.poll(() => new Promise((count) => web.getConnections((_, open) => count(open)))).toBe(0);
});

test("nothing inside the server's own network is ever visited", async () => {
  asked.length = 0;
  const local = `127.0.0.1:${port}/cover.jpg`;
  const links = [
    `http://${local}`,
    `http://localhost:${port}/cover.jpg`,
    `http://2130706433:${port}/cover.jpg`,
    `http://[::ffff:127.0.0.1]:${port}/cover.jpg`,
    "file:///etc/passwd",
    "cover.jpg",
    "",
  ];
  for (const link of links) expect((await askFor(link, isPublicAddress)).status, link).toBe(502);
  expect(asked).toEqual([]);

  // An open site that leads to a closed one: the name is looked up and refused as well as the address.
  const onlyByAddress = (address: string) => address === "127.0.0.1" && asked.length === 0;
  for (const target of [`http://${local}`, `http://localhost:${port}/cover.jpg`]) {
    asked.length = 0;
    const link = `http://127.0.0.1:${port}/to?${encodeURIComponent(target)}`;
    expect((await askFor(link, onlyByAddress)).status).toBe(502);
    expect(asked).toHaveLength(1);
  }
});

test("public addresses are told from all others", () => {
  const open = ["93.184.216.34", "172.32.0.1", "2606:4700::1111"];
  const closed =
    "0.0.0.0 10.1.2.3 100.64.0.1 127.9.9.9 169.254.169.254 172.31.255.255 192.168.1.1 224.0.0.1 255.255.255.255 " +
    ":: ::1 ::ffff:10.0.0.1 ::ffff:93.184.216.34 64:ff9b::a00:1 fc00::1 fe80::1 2001:db8::1 2002:a00:1:: ff02::1";
  expect(open.filter(isPublicAddress)).toEqual(open);
  expect(closed.split(" ").filter(isPublicAddress)).toEqual([]);
});
