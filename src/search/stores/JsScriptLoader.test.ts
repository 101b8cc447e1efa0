import { createHash, generateKeyPairSync, sign } from "node:crypto";
import { afterEach, expect, test, vi } from "vitest";
import { memoryFiles } from "@/platform/memoryFiles";
import { JsScriptLoader } from "./JsScriptLoader";

const ours = generateKeyPairSync("ec", { namedCurve: "P-256" });
const others = generateKeyPairSync("ec", { namedCurve: "P-256" });
const publicKey = ours.publicKey.export({ type: "spki", format: "der" }).toString("base64");

/** Answers for the server: scripts that came with the app, and newer ones with their signatures. */
function serve(newer: Record<string, { script: string; key?: typeof ours.privateKey }>) {
  const asked: string[] = [];
  vi.stubGlobal(
    "fetch",
    async (address: string, { headers = {} }: { headers?: Record<string, string> } = {}) => {
      asked.push(address);
      if (address.startsWith("/res/")) return new Response("bundled");
      const name = address.split("/").at(-1)!;
      const found = newer[name];
      if (!found) return new Response(null, { status: 404 });
      const Checksum = createHash("md5").update(found.script).digest("base64");
      if (headers["If-None-Match"] === Checksum) return new Response(null, { status: 304 });
      const key = found.key ?? ours.privateKey;
      const signature = sign("sha256", Buffer.from(`${name}\n${found.script}`), {
        key,
        dsaEncoding: "ieee-p1363",
      });
      return new Response(found.script, { headers: { Checksum, Signature: signature.toString("base64") } });
    },
  );
  return asked;
}
afterEach(() => vi.unstubAllGlobals());

test("a newer script takes the place of the bundled one if it is signed by us, and is fetched once", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const files = memoryFiles();
  const update = async () => {
    const loader = new JsScriptLoader(files, publicKey);
    const names = ["forged", "missing", "newer"];
    expect(await loader.load("newer")).toBeTruthy();
    await Promise.all([loader.update(names), loader.update(names)]);
    return Promise.all(names.map((name) => loader.load(name)));
  };
  const asked = serve({ newer: { script: "new" }, forged: { script: "bad", key: others.privateKey } });
  expect(await update()).toEqual(["bundled", "bundled", "new"]);
  expect(asked.filter((address) => address.startsWith("/api/"))).toHaveLength(3);

  // Without a network, and with a forged one in its place, it stays.
  serve({ newer: { script: "bad", key: others.privateKey } });
  expect(await update()).toEqual(["bundled", "bundled", "new"]);
  expect(await new JsScriptLoader(files, "").update(["newer"])).toBeUndefined();
});
