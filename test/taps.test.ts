import { Hono } from "hono";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { openStorage, startWithStorage } from "./openStorage";
import { screenOf } from "./screen";

let server: RunningApp;
let browser: BrowserContext;
let page: Page;

const operator = { app_link: "https://example.org", store_page: "https://example.org/store", google: true };
const api = new Hono().get("/api/settings", (c) => c.json(operator, 200, { Cloud: "1" }));

beforeAll(async () => {
  server = await startWithStorage({ api });
  browser = await openBrowser();
  const storage = await browser.newPage();
  await openStorage(storage, server);
  await storage.evaluate(async () => {
    const { BookModel, NoteModel, ReadRecordModel, storage } = storagePage;
    const read = new ReadRecordModel({ nth: 1, status: "READING", start: Date.now() });
    const { key } = await storage.books.addNew(new BookModel("Emma", { totalPage: 300, reads: [read] }));
    await storage.notes.addNew(new NoteModel({ bid: key, contentQuill: '[{"insert":"Badly done!\\n"}]' }));
    await storagePage.skipGuide();
  });
  await storage.close();
  await browser.addInitScript(playPickers);
});
afterAll(async () => {
  await browser.close();
  await server.stop();
});

beforeEach(async () => {
  page = await browser.newPage();
  await page.goto(server.url);
});
afterEach(() => page.close());

const { tap } = screenOf(() => page);

declare global {
  /** What was asked for last, and whether that still belonged to a tap. */
  var asked: string | undefined;
}

/** Stands in for what a browser opens only for a tap. Safari takes it for none any more once anything was waited for. */
function playPickers(): void {
  let isTapped = false;
  const begin = () => {
    isTapped = true;
    setTimeout(end);
  };
  // What an element does with a tap, without waiting, is done before the window hears of it at last.
  const end = () => {
    isTapped = false;
  };
  addEventListener("click", begin, true);
  addEventListener("click", end);
  const ask = (name: string) => {
    globalThis.asked = `${name} ${isTapped ? "at once" : "too late"}`;
    return new Promise(() => {});
  };
  const play = (owner: object, name: string, value: unknown = () => ask(name)) =>
    Object.defineProperty(owner, name, { value, configurable: true });

  const { click } = HTMLInputElement.prototype;
  play(HTMLInputElement.prototype, "click", function (this: HTMLInputElement) {
    if (this.type === "file") ask("file");
    else click.call(this);
  });
  play(globalThis, "open");
  play(navigator, "canShare", () => true);
  play(navigator, "share");
  play(navigator.clipboard, "writeText");
  play(Notification, "permission", "default");
  play(Notification, "requestPermission");
  play(navigator, "credentials", { get: () => ask("get") });
  play(globalThis, "PublicKeyCredential", {
    isUserVerifyingPlatformAuthenticatorAvailable: async () => true,
  });
}

const isAsked = (name: string) =>
  expect.poll(() => page.evaluate(() => globalThis.asked)).toBe(`${name} at once`);

test.each([
  ["the photos for a note", "file", ["Write a note", "From a photo"]],
  ["the clipboard", "writeText", ["Notes", "Copy"]],
  ["the share sheet", "share", ["You and your settings", "Tell a friend"]],
  ["another page", "open", ["You and your settings", "Rate Verolind"]],
  ["the window of another service", "open", ["You and your settings", "Sign in", "Google"]],
  [
    "the question for notifications",
    "requestPermission",
    ["You and your settings", "Daily reminder", "Allow notifications"],
  ],
])("a tap opens %s before anything is loaded", async (_, name, taps) => {
  for (const each of taps) await tap(each);
  await isAsked(name);
});

test("a tap has the device check its owner at once", async () => {
  await openStorage(page, server);
  await page.evaluate(async () => {
    const { preferences } = storagePage.storage;
    await preferences.setString("lock_numbers", "1234");
    await preferences.setBool("use_biometric", true);
    await preferences.setString("biometric_key", "1,2,3");
  });
  await page.goto(server.url);
  await tap("Use fingerprint or face");
  await isAsked("get");
});
