import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { evictWebPicture, loadWebPicture } from "./webPictures";

// Only a browser can do it.
vi.mock("./shrinkPicture", () => ({ shrinkPicture: async (picture: Blob) => picture }));

const link = "https://covers.example/a b.jpg?size=2";
const store = new Map<string, Response>();
let fetched: string[];
const picture = () => new Response("picture", { headers: { "Content-Type": "image/png" } });
let answer: (address: string) => Promise<Response>;

beforeEach(() => {
  store.clear();
  fetched = [];
  answer = async () => picture();
  vi.stubGlobal("fetch", async (address: string, { signal }: RequestInit) => {
    signal!.throwIfAborted();
    fetched.push(address);
    return Promise.race([
      answer(address),
      new Promise((_, reject) => signal!.addEventListener("abort", () => reject(signal!.reason))),
    ]);
  });
  vi.stubGlobal("caches", {
    open: async () => ({
      match: async (address: string) => store.get(address)?.clone(),
      put: async (address: string, response: Response) => void store.set(address, response),
      delete: async (address: string) => store.delete(address),
    }),
  });
});

afterEach(() => vi.unstubAllGlobals());

const load = async () => (await loadWebPicture(link)).text();

test("a picture is fetched once, and again after it was evicted", async () => {
  expect(await Promise.all([load(), load()])).toEqual(["picture", "picture"]);
  answer = () => Promise.reject(new TypeError("No network"));
  expect(await load()).toBe("picture");
  expect(fetched).toEqual([`/picture?url=${encodeURIComponent(link)}`]);

  await evictWebPicture(link);
  await expect(load()).rejects.toThrow("No network");
});

test("a failed fetch gets one more try, and its answer is not kept", async () => {
  answer = async () => (fetched.length === 1 ? new Response("", { status: 502 }) : picture());
  await load();
  expect(fetched).toHaveLength(2);

  await evictWebPicture(link);
  answer = async () =>
    new Response("<p>Sign in to this network</p>", { headers: { "Content-Type": "text/html" } });
  await expect(load()).rejects.toThrow("text/html");
  expect(fetched).toHaveLength(4);
  expect(store.size).toBe(0);
});

test("at most 10 are fetched at a time, the latest asked for first", async () => {
  const finish: (() => void)[] = [];
  answer = () => new Promise((resolve) => finish.push(() => resolve(picture())));
  const loads = Array.from({ length: 13 }, (_, index) => loadWebPicture(`https://covers.example/${index}`));
  await vi.waitFor(() => expect(fetched).toHaveLength(10));

  finish.shift()!();
  await vi.waitFor(() => expect(fetched).toHaveLength(11));
  expect(fetched.at(-1)).toMatch(/12$/);

  answer = async () => picture();
  for (const each of finish) each();
  await Promise.all(loads);
  expect(fetched).toHaveLength(13);
});

test("pictures that never come don't hold up the others for good", async () => {
  const clock = new AbortController();
  const timeout = vi.spyOn(AbortSignal, "timeout").mockReturnValue(clock.signal);
  answer = () => new Promise(() => {});
  const silent = Array.from({ length: 10 }, (_, index) => loadWebPicture(`https://silent.example/${index}`));
  await vi.waitFor(() => expect(fetched).toHaveLength(10));
  timeout.mockRestore();
  answer = async () => picture();
  const other = load();
  clock.abort(new Error("No answer in time"));
  for (const each of silent) await expect(each).rejects.toThrow("in time");
  expect(await other).toBe("picture");
});

test("a picture is shown even when the disk is full", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const refuse = () => Promise.reject(new DOMException("full", "UnknownError"));
  const full = { match: async () => undefined, put: refuse };
  for (const open of [async () => full, async () => ({ ...full, match: refuse }), refuse]) {
    vi.stubGlobal("caches", { open });
    expect(await load()).toBe("picture");
  }
  vi.restoreAllMocks();
});
