import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser, stayInNovember } from "./browser";
import { exportBooks } from "./exportBooks";
import { startFakeGoogle } from "./fakeGoogle";
import { startPage } from "./page";
import { screenOf } from "./screen";

let google: Awaited<ReturnType<typeof startFakeGoogle>>;
let server: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  google = await startFakeGoogle();
  const env = { GOOGLE_CLIENT_ID: "test", GOOGLE_CLIENT_SECRET: "test", GOOGLE_STAND_IN: google.url };
  server = await startPage(["index.html", "test/pages/copies.html"], { env });
});
afterAll(async () => {
  await server?.stop();
  google?.stop();
});

beforeEach(async () => {
  google.files.clear();
  browser = await openBrowser();
  // In December, the app would ask whether to look back at the year.
  await stayInNovember(browser);
  page = await browser.newPage();
  await page.emulateMedia({ reducedMotion: "reduce" });
  await fill(0, { books: 1, notes: 0, imageSize: 10 });
  // The first start brings the records into their present form.
  await openSettings();
});
afterEach(() => browser.close());

async function openCopies(): Promise<void> {
  await page.goto(`${server.url}/test/pages/copies.html`);
  await page.waitForFunction(() => "copiesPage" in globalThis);
}

const { shown, tap } = screenOf(() => page);

/** Puts other books in the place of all there are, and answers with their fingerprint. */
async function fill(...shelf: Parameters<typeof copiesPage.fill>): Promise<string> {
  await openCopies();
  await page.evaluate((shelf) => copiesPage.fill(...shelf), shelf);
  return page.evaluate(() => copiesPage.fingerprint());
}

async function openSettings(...taps: string[]): Promise<void> {
  await page.goto(server.url);
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
  for (const name of ["You and your settings", ...taps]) await tap(name);
}

async function connectDrive(): Promise<void> {
  await openSettings("Backups", "Google Drive");
  await tap("Skip");
}

test("a shelf with pictures is saved to the cloud, wiped, and restored as it was", async () => {
  const backedUp = await fill(1, { books: 30, notes: 30, imageSize: 50_000 });

  // The network breaks off once.
  await page.route(/\/upload\/\d+$/, (route) => route.abort(), { times: 1 });
  await connectDrive();
  await tap("Make a backup");
  await shown()
    .getByRole("button", { name: /verolind.zip/ })
    .waitFor();
  expect([...google.files.values()].map(({ name }) => name)).toEqual(["archives", "verolind.zip"]);

  await fill(2, { books: 1, notes: 0, imageSize: 10 });
  // Access may end at any time.
  google.endAccess();
  await openSettings("Backups");
  await tap(/verolind.zip/);
  await tap("Restore");
  await tap("Restore");
  // The app starts anew.
  await page.getByText(/^ver\. /).waitFor();
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
  await openCopies();
  expect(await page.evaluate(() => copiesPage.fingerprint())).toBe(backedUp);

  // What was there before the restore can be had again.
  await openSettings("Data rescue", "Safety copies");
  await shown().getByText("Before restoring a backup").waitFor();
});

test("a full Drive, a missing network and a failed deletion are told apart, and a backup that is gone leaves the list", async () => {
  await connectDrive();
  const backups = shown().getByRole("button", { name: /verolind.zip/ });
  await tap("Make a backup");
  await expect.poll(() => backups.count()).toBe(1);
  const isTold = async (text: string) => {
    await shown().getByText(text).waitFor();
    await tap("OK");
  };
  google.drive.isFull = true;
  await tap("Make a backup");
  await isTold("Your Google Drive is full");
  google.drive.isFull = false;
  await tap("Make a backup");
  await expect.poll(() => backups.count()).toBe(2);

  await browser.setOffline(true);
  await tap("Make a backup");
  await isTold("You’re offline");
  await browser.setOffline(false);

  const remove = async () => {
    await tap(/verolind.zip/);
    await tap("Delete this backup");
    const number = await shown().getByText(/^\d+$/).textContent();
    await shown().getByLabel("Type the number above").fill(number!);
    await tap("Delete");
  };
  google.drive.isBroken = true;
  await remove();
  await isTold("The backup couldn’t be deleted");
  google.drive.isBroken = false;

  // Another device deletes both.
  for (const [id, { name }] of google.files) if (name === "verolind.zip") google.files.delete(id);
  await remove();
  await expect.poll(() => backups.count()).toBe(1);
  await tap(/verolind.zip/);
  await tap("Restore");
  await tap("Restore");
  await isTold("This backup is no longer there");
  await expect.poll(() => backups.count()).toBe(0);
});

test("the same by a file, and a file that holds no library changes nothing", async () => {
  const backedUp = await fill(3, { books: 20, notes: 5, imageSize: 20_000 });
  await openSettings();
  const { content: backup } = await exportBooks(page, "Database");

  await fill(4, { books: 1, notes: 0, imageSize: 10 });
  await openSettings("Import books", "A Verolind backup or database");
  const choose = async (file: { name: string; buffer: Buffer }) => {
    const chooser = page.waitForEvent("filechooser");
    await tap("Choose a backup");
    await (await chooser).setFiles({ ...file, mimeType: "application/zip" });
  };
  await choose({ name: "holiday.zip", buffer: Buffer.from("no archive") });
  await shown().getByText("There is no Verolind library in this file").waitFor();
  await choose({ name: "Database.verolind", buffer: backup });
  await tap("Import books");
  await page.getByText(/^ver\. /).waitFor();
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
  await openCopies();
  expect(await page.evaluate(() => copiesPage.fingerprint())).toBe(backedUp);
});
