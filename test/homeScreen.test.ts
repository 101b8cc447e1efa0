import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { openStorage, startWithStorage } from "./openStorage";
import { screenOf } from "./screen";

let server: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  server = await startWithStorage();
  browser = await openBrowser();
  await browser.addInitScript(playHomeScreen);
  const storage = await browser.newPage();
  await openStorage(storage, server);
  await storage.evaluate(async () => {
    const { BookModel, NoteModel, storage } = storagePage;
    const { key } = await storage.books.addNew(new BookModel("Emma"));
    await storage.notes.addNew(new NoteModel({ bid: key, contentQuill: '[{"insert":"Badly done!\\n"}]' }));
    await storagePage.skipGuide();
  });
  await storage.close();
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
  /** What came to the share sheet, and what becomes of it: it is taken, or fails by this name. */
  var sheet: { came: string[]; answer: string };
}

/** An app on an iPhone's home screen has a share sheet, and no downloads. */
function playHomeScreen(): void {
  globalThis.sheet = { came: [], answer: "" };
  const share = async ({ files = [], ...words }: ShareData) => {
    const { came, answer } = globalThis.sheet;
    came.push([...files.map(({ name }) => name), ...Object.values(words)].join());
    if (answer) throw new DOMException("", answer);
  };
  for (const [name, value] of Object.entries({ standalone: true, canShare: () => false, share }))
    Object.defineProperty(navigator, name, { value });
  HTMLAnchorElement.prototype.click = () => globalThis.sheet.came.push("download");
}

const answer = (name: string) => page.evaluate((answer) => Object.assign(globalThis.sheet, { answer }), name);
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
  const dialog = page.getByRole("dialog", { name: "Your file is ready" });
  const problem = dialog.getByText("Something went wrong. Please try again.");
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
  await problem.waitFor();
  // Who thinks better of it in the share sheet still has the file.
  await answer("AbortError");
  await tap("Save or share");
  await problem.waitFor({ state: "detached" });
  await dialog.waitFor();
  await goBack();
  await shown().getByText("The file wasn’t saved or shared").waitFor();
  await tap("OK");

  await exportAll();
  await answer("");
  await tap("Save or share");
  await button("You and your settings").waitFor();
  expect(await came()).toEqual(Array(5).fill("Database.verolind"));
});
