import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { BrowserContext, Page } from "playwright-core";
import { afterEach, beforeEach, expect, test } from "vitest";
import { type RunningApp, startApp } from "./app";
import { killBrowser, openBrowser } from "./browser";
import { followNotifications } from "./followNotifications";
import { openStorage } from "./openStorage";
import { startPage } from "./page";
import { screenOf } from "./screen";
import { setHidden } from "./setHidden";

let folder: string;
let browser: BrowserContext;
let app: RunningApp;
let page: Page;

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), "verolind-profile-"));
  browser = await openBrowser(folder);
  const filler = await startPage("test/pages/storage.html");
  await beginBook(filler);
  await filler.stop();
  app = await startApp({ port: Number(new URL(filler.url).port) });
});
afterEach(async () => {
  await browser.close();
  await app.stop();
  rmSync(folder, { recursive: true, force: true });
});

/** A reader who knows the app is in the middle of a book. */
async function beginBook(filler: RunningApp): Promise<void> {
  const storage = await browser.newPage();
  await openStorage(storage, filler);
  await storage.evaluate(async () => {
    const { BookModel, storage } = storagePage;
    const book = new BookModel("Emma", { totalPage: 300 });
    book.newRead("READING").start = Date.now();
    await storage.books.addNew(book);
    await storagePage.skipGuide();
  });
  await storage.close();
}

async function openApp(): Promise<void> {
  page = await browser.newPage();
  await page.goto(app.url);
}

async function startAnew(): Promise<void> {
  await killBrowser(browser);
  browser = await openBrowser(folder);
  await openApp();
}

const { button } = screenOf(() => page);

const secondsOf = (clock: string) => clock.split(":").reduce((sum, part) => sum * 60 + Number(part), 0);

/** The seconds that the timer shows. */
const readTimer = async () => secondsOf(await page.getByRole("timer").innerText());

/** As the app writes it. On a busy machine it is more than a minute. */
const inWords = (seconds: number) => (seconds < 60 ? `${seconds} sec` : `${Math.floor(seconds / 60)} min`);

async function startTimer(): Promise<void> {
  await openApp();
  await button("Reading timer").click();
  await expect.poll(readTimer).toBeGreaterThanOrEqual(2);
}

test("the timer is right after the browser died, running and paused, and its session is saved once", async () => {
  await startTimer();
  const startedAt = Date.now() - 1000 * (await readTimer());
  await startAnew();
  await button("Pause").waitFor();
  const difference = (await readTimer()) - (Date.now() - startedAt) / 1000;
  expect(Math.abs(difference)).toBeLessThan(1.5);

  await button("Pause").click();
  await button("Start the timer").waitFor();
  const seconds = await readTimer();
  await startAnew();
  await button("Start the timer").waitFor();
  expect(await readTimer()).toBe(seconds);

  await button("Done").click();
  await button("Save").click();
  await page.getByText(`For ${inWords(seconds)}`).waitFor();
  await startAnew();
  await button("Emma").click();
  await page.getByRole("button", { name: /^Since/ }).click();
  await page.getByRole("definition").getByText(inWords(seconds), { exact: true }).waitFor();
});

test("out of sight the timer is a notification, which pauses it even when the app is closed", async () => {
  await browser.grantPermissions(["notifications"], { origin: app.url });
  const notices = await followNotifications(browser);
  await startTimer();
  const [worker] = browser.serviceWorkers();
  const left = () =>
    worker!.evaluate(async () => {
      const { registration } = globalThis as unknown as ServiceWorkerGlobalScope;
      return (await registration.getNotifications()).map(({ title }) => title);
    });
  // It takes its time to keep the whole app.
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => true));
  expect(notices).toEqual([]);
  await setHidden(page, true);
  await expect.poll(() => notices).toEqual(["Emma: Reading"]);

  await page.close();
  await worker!.evaluate(async () => {
    const self = globalThis as unknown as ServiceWorkerGlobalScope;
    const [notification] = await self.registration.getNotifications();
    self.dispatchEvent(
      new NotificationEvent("notificationclick", { notification: notification!, action: "pause" }),
    );
  });
  await expect.poll(() => notices[1]).toMatch(/^Emma: Paused · 00:\d\d:\d\d$/);
  const seconds = secondsOf(notices[1]!.slice(-8));
  expect(await left()).toEqual(["Emma"]);

  await openApp();
  await button("Start the timer").waitFor();
  expect(await readTimer()).toBe(seconds);
  await expect.poll(left).toEqual([]);
});
