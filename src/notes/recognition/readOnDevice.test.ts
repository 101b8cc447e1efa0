import { afterEach, expect, test, vi } from "vitest";
import { EngineMissingError, readOnDevice } from "./readOnDevice";

const read = vi.hoisted(() => ({ text: "", confidence: 50, blocks: null }));
vi.mock("tesseract.js", () => ({
  createWorker: async () => ({
    setParameters: async () => {},
    recognize: async () => ({ data: { ...read } }),
    terminate: async () => {},
  }),
}));
afterEach(() => void vi.unstubAllGlobals());

test("without a network, a Japanese page that may run downwards is read across", async () => {
  vi.stubGlobal("location", { href: "https://verolind.example/" });
  vi.stubGlobal("fetch", async (address: string) => {
    if (address.includes("jpn_vert")) throw new TypeError("No network");
    return new Response();
  });
  const readPage = () => readOnDevice(new Blob(), "jpn", new AbortController().signal);
  await expect(readPage()).rejects.toThrow(EngineMissingError);
  read.text = "吾輩は猫である";
  expect((await readPage()).text).toBe(read.text);
});
