/*
 * Turns a photographed page into a note in the real app, while the browser is ended or the server
 * stopped on the way. Each test begins with a new profile, passes the guide and opens a freshly
 * added book. photographPage leads to the choice of a part of the picture, and restart kills the
 * browser and opens the app again on the same profile.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { BrowserContext, Page } from "playwright-core";
import { afterEach, beforeEach, expect, test } from "vitest";
import { type RunningApp, startApp } from "./app";
import { killBrowser, openBrowser } from "./browser";
import { passGuide } from "./passGuide";
import { screenOf } from "./screen";

let folder: string;
let app: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), "verolind-page-"));
  app = await startApp();
  browser = await openBrowser(folder);
  page = await browser.newPage();
  await page.goto(app.url);
  await passGuide(page);
  await tap("Add a book");
  await tap("Type it in");
  await field("Title").fill("Pride");
  await field("Total pages").fill("300");
  await tap("Save");
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
  await tap("Pride");
});
afterEach(async () => {
  await browser.close();
  await app.stop();
  rmSync(folder, { recursive: true });
});

/**
 * The page is handed over as a function, because it isn't set yet at this point and restart
 * replaces it later.
 */
const { shown, field, tap } = screenOf(() => page);

async function photographPage(): Promise<void> {
  // The picture is made in the browser itself: a page of its own is drawn, photographed and
  // closed.
  const paper = await browser.newPage();
  await paper.setContent(
    `<p style="margin:20px;font:24px/1.6 serif">A lady's imagi-<br>nation is very rapid;<br>it jumps in a moment.</p>`,
  );
  const buffer = await paper.screenshot();
  await paper.close();
  await tap("Write a note");
  // The wait for the file chooser begins together with the tap, so the event can't come too early.
  const [chooser] = await Promise.all([page.waitForEvent("filechooser"), tap("From a photo")]);
  await chooser.setFiles({ name: "page.png", mimeType: "image/png", buffer });
  await shown().getByRole("button", { name: "Use this part" }).waitFor();
}

/** Opens the app as after the browser was ended, and not closed. */
async function restart(): Promise<void> {
  // What was just done is on the disk by then.
  await page.waitForTimeout(1000);
  await killBrowser(browser);
  browser = await openBrowser(folder);
  page = await browser.newPage();
  await page.goto(app.url);
}

test("words of a photographed page become a note, whenever the browser is ended on the way", async () => {
  await photographPage();
  await restart();
  await tap("Use this part");
  await shown().getByText("Tap the first word").waitFor();
  await restart();
  await shown().getByText("Tap the first word").waitFor();
  await tap("imagi-");
  // The two taps mark the first and the last word. Without its hyphen, "imagi-" joins "nation"
  // from the next line.
  await tap("rapid;");
  await tap("Tap a hyphen to remove it");
  await tap("Use it");
  await shown().locator("[contenteditable]").waitFor();
  await restart();
  await expect
    .poll(() => shown().locator("[contenteditable]").textContent())
    .toBe("imagination is very rapid;");
});

test("a page whose language can't be fetched says so, and the reader goes on", async () => {
  // The service worker has to be ready before the server stops, so that the app itself can go on
  // without it.
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => true));
  await photographPage();
  // The server stops after the picture is chosen but before its words are read, so the language
  // can't be fetched any more.
  await app.stop();
  await tap("Use this part");
  await shown().getByText("To read this language, the app needs to download something once.").waitFor();
  await tap("OK");
  await shown().getByRole("button", { name: "Write a note" }).waitFor();
});
