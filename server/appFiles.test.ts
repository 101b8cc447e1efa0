import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, test } from "vitest";
import { createServerApp } from "./app.ts";
import { readSettings } from "./settings.ts";

const folder = mkdtempSync(join(tmpdir(), "verolind-server-"));
let app: ReturnType<typeof createServerApp>;
const serve = (env = {}) => createServerApp(join(folder, "dist"), readSettings(env));

beforeAll(() => {
  mkdirSync(join(folder, "dist/assets/later"), { recursive: true });
  writeFileSync(join(folder, "secret.txt"), "secret");
  writeFileSync(join(folder, "dist/index.html"), "<p>page</p>");
  writeFileSync(join(folder, "dist/index.html.br"), "packed page");
  writeFileSync(join(folder, "dist/assets/worker-1a2b.js"), "work()");
  writeFileSync(join(folder, "dist/assets/later/font.woff2"), "letters");
  writeFileSync(join(folder, "dist/service-worker.js"), "serve()");
  writeFileSync(join(folder, "dist/.built-from"), "1a2b");
  app = serve();
});

afterAll(() => rmSync(folder, { recursive: true }));

test("pages are asked for anew, files with a hash in their name are kept", async () => {
  const page = await app.request("/");
  expect(await page.text()).toBe("<p>page</p>");
  expect(page.headers.get("Cache-Control")).toBe("no-cache");
  const again = await app.request("/", { headers: { "If-None-Match": page.headers.get("ETag")! } });
  expect(again.status).toBe(304);

  const script = await app.request("/assets/worker-1a2b.js");
  expect(script.headers.get("Cache-Control")).toContain("immutable");
  expect(script.headers.get("Content-Type")).toContain("text/javascript");
  expect(script.headers.get("Content-Security-Policy")).toContain("default-src 'self'");
});

test("the service worker is told each file as it is delivered, and of another one when settings change the headers", async () => {
  const listOf = async (server: typeof app) => {
    const worker = await (await server.request("/service-worker.js")).text();
    const [, list, code] = /^const BUILT_FILES=(.*);\n(.*)$/.exec(worker)!;
    expect(code).toBe("serve()");
    return JSON.parse(list!) as Record<string, string>;
  };
  const files = await listOf(app);
  expect(Object.keys(files)).toEqual(["/assets/worker-1a2b.js", "/index.html"]);
  for (const [address, fingerprint] of Object.entries(files))
    expect((await app.request(address)).headers.get("ETag")).toBe(`"${fingerprint}"`);

  const withGoogle = await listOf(serve({ GOOGLE_CLIENT_ID: "id", GOOGLE_CLIENT_SECRET: "secret" }));
  expect(withGoogle["/index.html"]).not.toBe(files["/index.html"]);
});

test("browsers that can unpack get the packed form", async () => {
  const page = await app.request("/", { headers: { "Accept-Encoding": "gzip, br" } });
  expect(page.headers.get("Content-Encoding")).toBe("br");
  expect(await page.text()).toBe("packed page");
});

test.each([
  "/secret.txt",
  "/../secret.txt",
  "/%2e%2e/secret.txt",
  "/..%2fsecret.txt",
  "/assets",
  "/index.html.br",
])("%s is not part of the app", async (path) => {
  const answer = await app.request(path);
  expect(answer.status).toBe(404);
  expect(answer.headers.get("X-Content-Type-Options")).toBe("nosniff");
});
