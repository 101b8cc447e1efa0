import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { killBrowser, openBrowser } from "./browser";
import { startPage } from "./page";

const folder = mkdtempSync(join(tmpdir(), "verolind-copies-"));
let server: RunningApp;
let browser: BrowserContext;

beforeAll(async () => {
  server = await startPage("test/pages/copies.html");
  browser = await openBrowser(folder);
});
afterAll(async () => {
  await browser?.close();
  await server?.stop();
  rmSync(folder, { recursive: true, force: true });
});

async function openPage(): Promise<Page> {
  const page = await browser.newPage();
  await page.goto(`${server.url}/test/pages/copies.html`);
  await page.waitForFunction(() => "copiesPage" in globalThis);
  return page;
}

const fingerprint = (page: Page) => page.evaluate(() => copiesPage.fingerprint());
const fillAnew = (page: Page) =>
  page.evaluate(() => copiesPage.fill(2, { books: 5, notes: 5, imageSize: 1000 }));

/** Fills a large shelf and answers with its fingerprint. */
async function backUp(page: Page): Promise<string> {
  await page.evaluate(() => copiesPage.fill(1, { books: 60, notes: 200, imageSize: 60_000 }));
  await page.evaluate(() => copiesPage.backUp());
  return fingerprint(page);
}

test("a shelf comes back from its backup as it was, and when the browser dies meanwhile, all of it or nothing", async () => {
  let page = await openPage();
  const backedUp = await backUp(page);
  await fillAnew(page);
  const present = await fingerprint(page);
  const start = Date.now();
  await page.evaluate(() => copiesPage.restore());
  const duration = Date.now() - start;
  expect(await fingerprint(page)).toBe(backedUp);

  for (const share of [0.4, 0.7, 0.9]) {
    await fillAnew(page);
    page.evaluate(() => copiesPage.restore()).catch(() => {});
    await page.waitForTimeout(share * duration);
    await killBrowser(browser);
    browser = await openBrowser(folder);
    page = await openPage();
    await page.evaluate(() => copiesPage.finishReplacement());
    expect([backedUp, present]).toContain(await fingerprint(page));
  }
  await page.close();
});

test("a tab that takes over in the middle of a restore finds all of it or nothing", async () => {
  const [first, second] = [await openPage(), await browser.newPage()];
  const backedUp = await backUp(first);
  await fillAnew(first);
  const present = await fingerprint(first);

  await second.goto(`${server.url}/test/pages/copies.html`);
  await second.waitForFunction(() => copiesTab.getState() === "elsewhere");
  const restored = first.evaluate(() => copiesPage.restore()).catch(() => {});
  await second.waitForTimeout(200);
  await second.evaluate(() => copiesTab.takeOver());
  await second.waitForFunction(() => "copiesPage" in globalThis);
  await second.evaluate(() => copiesPage.finishReplacement());
  await restored;
  expect([backedUp, present]).toContain(await fingerprint(second));
});
