import { createCipheriv } from "node:crypto";
import { afterEach, expect, test, vi } from "vitest";
import { CloudConnection } from "@/cloud/CloudConnection";
import { readByService } from "@/notes/recognition/readByService";
import { register, resetLocator } from "@/platform/locator";
import { readSettings } from "./settings";
import { signToken, textToken } from "./textToken";

afterEach(() => {
  vi.unstubAllGlobals();
  return resetLocator();
});

/** A service as it answers, and a server that gives access to it. */
function offerService(answer: (secretKey: string) => object | number): void {
  const access = async (_: unknown, init?: RequestInit) => {
    const { secretKey } = JSON.parse(String(init!.body));
    return Response.json(
      { address: "https://text.example/ocr", token: signToken(secretKey, "k".repeat(32)) },
      { headers: { Cloud: "1" } },
    );
  };
  register(CloudConnection, () => new CloudConnection(access as typeof fetch));
  vi.stubGlobal("fetch", async (_: string, { body }: { body: FormData }) => {
    const claims = JSON.parse(Buffer.from(String(body.get("tok")).split(".")[1]!, "base64url").toString());
    expect(claims.exp - claims.iat).toBe(86_400);
    const answered = answer(claims.pld.secret_key);
    return typeof answered === "number" ? new Response("", { status: answered }) : Response.json(answered);
  });
}

function seal(secretKey: string, content: object): string {
  const start = Buffer.alloc(16, 7);
  const cipher = createCipheriv("aes-256-cbc", Buffer.from(secretKey, "hex"), start);
  return `${start.toString("hex")}.${cipher.update(JSON.stringify(content), "utf8", "hex")}${cipher.final("hex")}`;
}

test("a service's answer is opened with the key that was sent along, and its refusals are told", async () => {
  const read = () => readByService(new Blob(["page"]), new AbortController().signal);
  const vertices = [{ x: 1, y: 2 }, {}, { x: 30, y: 12 }, {}];
  const ocr = [{ description: "Emma\n" }, { description: "Emma", boundingPoly: { vertices } }];
  offerService((key) => ({ status: "S", result: seal(key, { ocr }) }));
  expect(await read()).toEqual({
    text: "Emma\n",
    pieces: [{ text: "Emma", left: 1, top: 2, right: 30, bottom: 12 }],
  });

  offerService(() => ({ status: "S", result: "00" }));
  await expect(read()).rejects.toThrow("Invalid response");
  offerService(() => ({ status: "F", message: "too dark" }));
  await expect(read()).rejects.toThrow("too dark");
  offerService(() => 500);
  await expect(read()).rejects.toThrow("status: 500");
});

test("a service that costs something is opened for pages of this server alone, and not without end", async () => {
  const service = { TEXT_RECOGNITION_URL: "https://text.example/ocr", TEXT_RECOGNITION_KEY: "key" };
  const routes = textToken(readSettings(service));
  const body = JSON.stringify({ secretKey: "0".repeat(64) });
  const ask = async (site: string) =>
    (await routes.request("/", { method: "POST", body, headers: { "Sec-Fetch-Site": site } })).status;
  expect([await ask("cross-site"), await ask("same-origin")]).toEqual([403, 200]);
  for (let time = 0; time < 30; time++) await ask("same-origin");
  expect(await ask("same-origin")).toBe(429);
});
