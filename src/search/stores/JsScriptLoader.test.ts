import { createHash, generateKeyPairSync, sign } from "node:crypto";
import { afterEach, expect, test, vi } from "vitest";
import type { FileStore } from "@/platform/FileStore";
import { memoryFiles } from "@/platform/testing/memoryFiles";
import { JsScriptLoader } from "./JsScriptLoader";

const ours = generateKeyPairSync("ec", { namedCurve: "P-256" });
const others = generateKeyPairSync("ec", { namedCurve: "P-256" });
const publicKey = ours.publicKey.export({ type: "spki", format: "der" }).toString("base64");

const script = (version: number) => `// Version ${version}`;

/** Answers for the server: scripts that came with the app, and those that it hands out with their signatures. */
function serve(bundled: number, newer: Record<string, { version: number; key?: typeof ours.privateKey }>) {
  const asked: string[] = [];
  vi.stubGlobal(
    "fetch",
    async (address: string, { headers = {} }: { headers?: Record<string, string> } = {}) => {
      if (address.startsWith("/res/")) return new Response(script(bundled));
      const name = address.split("/").at(-1)!;
      asked.push(name);
      const found = newer[name];
      if (!found) return new Response(null, { status: 404 });
      const text = script(found.version);
      const Checksum = createHash("md5").update(text).digest("base64");
      if (headers["If-None-Match"] === Checksum) return new Response(null, { status: 304 });
      const key = found.key ?? ours.privateKey;
      const signature = sign("sha256", Buffer.from(`${name}\n${text}`), { key, dsaEncoding: "ieee-p1363" });
      return new Response(text, { headers: { Checksum, Signature: signature.toString("base64") } });
    },
  );
  return asked;
}
afterEach(() => vi.unstubAllGlobals());

/** One run of the app, in which these stores are searched one after the other. */
async function search(files: FileStore, ...stores: string[][]) {
  const loader = new JsScriptLoader(files, publicKey);
  for (const names of stores) {
    await loader.load(names[0]!);
    await Promise.all([loader.update(names), loader.update(names)]);
  }
  return Promise.all(stores.flat().map((name) => loader.load(name)));
}

test("newer scripts reach every store that is searched, if they are signed by us", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const files = memoryFiles();
  const stores = [["aladin", "missing"], ["open_library"], ["forged"]];
  const forged = { version: 9, key: others.privateKey };
  const asked = serve(1, { aladin: { version: 2 }, open_library: { version: 3 }, forged });
  expect(await search(files, ...stores)).toEqual([2, 1, 3, 1].map(script));
  expect(asked).toEqual(stores.flat());

  // Without a key nothing is fetched, and what was stays.
  await new JsScriptLoader(files, "").update(["open_library"]);
  expect(asked).toHaveLength(4);
  serve(1, { open_library: forged });
  expect(await search(files, ["open_library"])).toEqual([script(3)]);
});

test("an older script never takes the place of a newer one, wherever it comes from", async () => {
  const files = memoryFiles();
  serve(2, { open_library: { version: 1 } });
  expect(await search(files, ["open_library"])).toEqual([script(2)]);
  serve(2, { open_library: { version: 4 } });
  expect(await search(files, ["open_library"])).toEqual([script(4)]);
  // One that we signed once is brought back; then the app itself comes with a newer one.
  serve(2, { open_library: { version: 3 } });
  expect(await search(files, ["open_library"])).toEqual([script(4)]);
  serve(5, {});
  expect(await search(files, ["open_library"])).toEqual([script(5)]);
});
