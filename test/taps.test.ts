import { Hono } from "hono";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test } from "vitest";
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

const { shown, button, tap, goBack } = screenOf(() => page);

declare global {
  /** What was asked for last, and whether that still belonged to a tap. */
  var asked: string | undefined;
  /** What came to the share sheet of a home screen, and what becomes of it: it is taken, or fails by this name. */
  var sheet: { came: string[]; answer: string };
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

/** There is a share sheet, and there are no downloads. */
function playHomeScreen(): void {
  globalThis.sheet = { came: [], answer: "" };
  const ask = navigator.share;
  const share = async ({ files = [], ...words }: ShareData) => {
    void ask();
    const { came, answer } = globalThis.sheet;
    came.push([...files.map(({ name }) => name), ...Object.values(words)].join());
    if (answer) throw new DOMException("", answer);
  };
  for (const [name, value] of Object.entries({ standalone: true, canShare: () => false, share }))
    Object.defineProperty(navigator, name, { value });
  HTMLAnchorElement.prototype.click = () => globalThis.sheet.came.push("download");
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

describe("on an iPhone's home screen", () => {
  beforeAll(() => browser.addInitScript(playHomeScreen));

  const answer = (name: string) =>
    page.evaluate((answer) => Object.assign(globalThis.sheet, { answer }), name);
  const came = () => page.evaluate(() => globalThis.sheet.came.splice(0));

  test("a picture is saved by the share sheet, alone, and nothing says that it is among the downloads", async () => {
    await tap("Notes");
    await tap("Share as a picture");
    for (const [way, words] of [
      ["Save", ""],
      ["Share", ",From my reading log"],
    ]) {
      await tap("Save or share");
      await tap(way!);
      await expect.poll(came).toEqual([expect.stringMatching(new RegExp(`^verolind_\\d+\\.png${words}$`))]);
      await expect.poll(() => page.getByRole("dialog").count()).toBe(0);
      expect(await page.getByText("The picture is in your downloads").count()).toBe(0);
    }
  });

  test("a file that took too long to make waits for another tap, until it is taken or put away", async () => {
    const dialog = page.locator("[data-open=true]").filter({ hasText: "Your file is ready" });
    const problem = shown().getByText("Something went wrong. Please try again.");
    const exportAll = async () => {
      await tap("Save as a file");
      await shown().getByRole("radio", { name: "Database" }).click();
      await answer("NotAllowedError");
      await tap("Save as a file");
      await dialog.getByText("Database.verolind").waitFor();
      expect(await problem.count()).toBe(0);
    };
    await tap("You and your settings");
    await exportAll();
    await tap("Save or share");
    await isAsked("share");
    // A file that can't be read even now has to be made anew.
    await problem.waitFor();
    await tap("OK");

    await exportAll();
    // Who thinks better of it in the share sheet still has the file.
    await answer("AbortError");
    await tap("Save or share");
    await dialog.waitFor();
    await goBack();
    await shown().getByText("The file wasn’t saved or shared").waitFor();
    await tap("OK");

    await exportAll();
    await answer("");
    await tap("Save or share");
    await button("You and your settings").waitFor();
    expect(await came()).toEqual(Array(6).fill("Database.verolind"));
  });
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
