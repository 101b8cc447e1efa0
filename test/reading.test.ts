/*
 * Plays a reader who finishes a book, corrects its history and turns the wheels of its position,
 * and checks what is stored or shown afterwards. The page's readingPage global sets up the book,
 * and the rest goes through the buttons that a reader would use. openApp opens a browser on the
 * test's own folder, so calling it again after a kill is a new start with the same data.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { killBrowser, openBrowser } from "./browser";
import { startPage } from "./page";
import { tap } from "./screen";

let server: RunningApp;
let browser: BrowserContext;
let folder: string;

beforeAll(async () => {
  server = await startPage("test/pages/reading.html");
});
afterAll(() => server.stop());

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), "verolind-reader-"));
});
afterEach(async () => {
  await browser.close();
  rmSync(folder, { recursive: true });
});

async function openApp(): Promise<Page> {
  // The shared variable is replaced at each start, so afterEach closes the browser that is still
  // running.
  browser = await openBrowser(folder);
  const page = await browser.newPage();
  await page.goto(`${server.url}/test/pages/reading.html`);
  await page.waitForFunction(() => "readingPage" in globalThis);
  return page;
}

test.each(["noted", "stored"] as const)(
  "a finished book that is only %s when the browser ends is finished at the next start, once",
  async (point) => {
    const page = await openApp();
    await page.evaluate(() => readingPage.finishBook());
    await page.getByRole("textbox").fill("What a walk!");
    // The promise is made before the tap and awaited after it. Awaited at once it would block the
    // test, since the tap on Save is what leads to that point.
    const reached = page.evaluate((where) => readingPage.stopWhen(where), point);
    await tap(page, "Save");
    await reached;
    await killBrowser(browser);

    const again = await openApp();
    await again.getByRole("heading", { name: "Congratulations!" }).waitFor();
    // The single time and position show that finishing again at the start adds nothing to what was
    // already stored.
    expect(await again.evaluate(() => readingPage.stored())).toEqual({
      status: "DONE",
      comment: "What a walk!",
      times: 1,
      positions: 1,
      isTimerLeft: false,
    });
  },
);

test("what happened in a reading is corrected in its history, and the book's page follows", async () => {
  const page = await openApp();
  await page.evaluate(() => readingPage.openBook(3));
  await tap(page, /^Since 1\/1\/2024/);

  await tap(page, /Started reading/);
  await tap(page, /Change the date/);
  // The book was begun on 1/1/2024, so one month back is December 2023.
  await tap(page, "Previous");
  await tap(page, /December 30/);
  await tap(page, "Done");
  await page.getByRole("heading", { name: "12/30/2023 Day 1" }).waitFor();

  await tap(page, /p\. 3/);
  await tap(page, "Delete");
  // The dialog shows a number of six digits that has to be typed in before the delete is accepted.
  await page.getByRole("textbox").fill(await page.getByText(/^\d{6}$/).innerText());
  await tap(page, "Yes, delete");
  await page.getByRole("button", { name: /p\. 3/ }).waitFor({ state: "detached" });
  await page.goBack();
  await page.getByRole("button", { name: /^Since 12\/30\/2023/ }).waitFor();
  // With the entry for p. 3 deleted, the book has to be back at p. 2.
  await page.getByRole("button", { name: /p\. 2 \/ 30/ }).waitFor();
});

test("the wheels of a book leave it where it is, and can turn at the same time", async () => {
  const page = await openApp();
  const wheels = page.getByRole("dialog").getByRole("listbox");
  const position = (text: RegExp) => page.getByRole("button", { name: text });
  const openWheels = async (rows: number) => {
    await tap(page, /You’re now at/);
    await expect.poll(() => wheels.locator("[role=option]").count()).toBe(rows);
    await page.waitForTimeout(300);
  };

  await page.evaluate(() => readingPage.openBook(40, "TIME"));
  await tap(page, /00:40/);
  await openWheels(121);
  // Nothing was turned, so the position must still be 40 seconds.
  await tap(page, "Done");
  await wheels.first().waitFor({ state: "detached" });
  await position(/now at.*00:00:40/).waitFor();

  await openWheels(121);
  await wheels.evaluateAll((all) => {
    // A row is a fifth of a wheel's height, so the first wheel stays at row 0, the second goes to
    // row 1 and the third to row 2, which gives 00:01:02. They are scrolled in one go, so they
    // move together.
    for (const [row, wheel] of all.entries())
      wheel.scrollTo({ top: (row * wheel.clientHeight) / 5, behavior: "instant" });
  });
  await page.waitForTimeout(300);
  await tap(page, "Done");
  await position(/now at.*00:01:02/).waitFor();
});
