import type { BrowserContext, Page } from "playwright-core";
import { afterEach, beforeEach, expect, test } from "vitest";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { openStorage } from "./openStorage";
import { startPage } from "./page";
import { button, tap } from "./screen";

let app: RunningApp;
let browser: BrowserContext;

beforeEach(async () => {
  app = await startApp();
  browser = await openBrowser();
});
afterEach(async () => {
  await browser.close();
  await app.stop();
});

async function openApp(): Promise<Page> {
  const page = await browser.newPage();
  await page.goto(app.url);
  return page;
}

const mainPage = (page: Page) => page.getByRole("navigation", { name: "Main pages" });

async function passGuide(page: Page): Promise<void> {
  for (const title of ["Keep track", "See your reading", "Your books", "Reach your goals"]) {
    await page.locator("section:not([inert])", { hasText: title }).waitFor();
    await tap(page, title === "Reach your goals" ? "Start" : "Next");
  }
  await mainPage(page).waitFor();
}

test("a first start leads through the guide, later ones go straight on, without a network", async () => {
  const page = await openApp();
  await button(page, "Next").waitFor();
  await page.keyboard.press("Escape");
  await passGuide(page);

  await page.evaluate(() => navigator.serviceWorker.ready.then(() => true));
  await app.stop();
  await page.reload();
  await mainPage(page).waitFor();
});

test("the database engine aside, at most 250 KB are loaded before the main page", async () => {
  // What it hands out doesn't count as loaded, and it may be there before or after the guide.
  await browser.route("**/service-worker.js", (route) => route.abort());
  await browser.addInitScript(() => {
    const look = () => {
      if (!document.querySelector("nav")) return requestAnimationFrame(look);
      const files = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
      const ours = files.filter(({ name }) => !/databaseWorker|sqlite/.test(name));
      document.body.dataset.loaded = String(ours.reduce((sum, file) => sum + file.encodedBodySize, 0));
    };
    look();
  });
  const page = await openApp();
  await passGuide(page);
  const loaded = Number(await (await page.waitForFunction(() => document.body.dataset.loaded)).jsonValue());
  expect(loaded).toBeGreaterThan(100_000);
  expect(loaded).toBeLessThan(250_000);
});

test("the reminder to sign in keeps nothing of the main page from the reader", async () => {
  const page = await openApp();
  await passGuide(page);
  await page.reload();
  const reminder = page.getByRole("status").getByText("Your books on all your devices");
  await reminder.waitFor();
  const last = page.getByText("All books", { exact: true });
  await page.mouse.move(200, 400);
  const room = async () => {
    await page.mouse.wheel(0, 5000);
    const [card, banner] = [await last.boundingBox(), await reminder.boundingBox()];
    return banner!.y - card!.y;
  };
  await expect.poll(room).toBeGreaterThan(50);
});

test("one tab has the shelf; another can take it over, and give it back", async () => {
  const first = await openApp();
  await passGuide(first);
  const second = await openApp();
  for (const [here, there] of [
    [second, first],
    [first, second],
  ] as const) {
    await tap(here, "Continue here");
    await mainPage(here).waitFor();
    await button(there, "Continue here").waitFor();
    expect(await mainPage(there).count()).toBe(0);

    // The back key closes what is open, and does not leave the app.
    await tap(here, "Your home page");
    await here.getByRole("dialog").waitFor();
    await here.evaluate(() => history.back());
    await expect.poll(() => here.getByRole("dialog").count()).toBe(0);
    await mainPage(here).waitFor();
  }

  // Also from one that is still starting.
  await first.reload({ waitUntil: "commit" });
  await first.waitForTimeout(150);
  await tap(second, "Continue here");
  await button(first, "Continue here").waitFor();
});

test("a tab that sleeps keeps the shelf until the reader closes it, as the app tells him", async () => {
  const asleep = await browser.newPage();
  await asleep.goto(`${app.url}/icon.svg`);
  await asleep.evaluate(() => {
    void navigator.locks.request("verolind-databases", () => new Promise(() => {}));
  });
  const page = await openApp();
  await tap(page, "Continue here");
  await page.getByText("The other tab doesn’t answer").waitFor();
  await asleep.close();
  await tap(page, "Continue here");
  await button(page, "Next").waitFor();
});

test.each(["index", "databaseWorker"])(
  "without its %s file the app says that it could not start",
  async (name) => {
    await browser.route(`**/assets/${name}-*.js`, (route) => route.abort());
    const page = await openApp();
    await page.getByRole("heading", { name: "Verolind could not start" }).waitFor();
    await browser.unroute(`**/assets/${name}-*.js`);
    await page.getByRole("link", { name: "Try again" }).click();
    await button(page, "Next").waitFor();
  },
);

test("a slow network is no failure; one that breaks off is told in the reader's language", async () => {
  let breakOff = () => {};
  const isOver = new Promise<void>((resolve) => (breakOff = resolve));
  await browser.route("**/assets/index-*.js", (route) => isOver.then(() => route.abort()));
  const page = await browser.newPage();
  await page.addInitScript(() => localStorage.setItem("last_language", "de"));
  await page.goto(app.url, { waitUntil: "commit" });
  const failure = page.locator("#failure h1");
  await failure.waitFor({ state: "attached" });
  // However long it takes.
  await page.evaluate(() => {
    for (const animation of document.getAnimations()) animation.finish();
  });
  expect(await failure.isVisible()).toBe(false);
  breakOff();
  await page.getByRole("heading", { name: "Verolind konnte nicht starten" }).waitFor();
  await page.getByRole("link", { name: "Noch einmal versuchen" }).waitFor();
});

test("a browser that lets the app store nothing is told at once that it could not start", async () => {
  await browser.addInitScript(() => {
    const get = () => {
      throw new DOMException("Denied", "SecurityError");
    };
    Object.defineProperty(window, "localStorage", { get });
  });
  const page = await openApp();
  await page.getByRole("heading", { name: "Verolind could not start" }).waitFor({ timeout: 5000 });
});

/** Works on what the app has stored, and serves the app again. */
async function changeStorage(page: Page, change: () => Promise<unknown>): Promise<void> {
  const port = Number(new URL(app.url).port);
  await app.stop();
  const storage = await startPage("test/pages/storage.html", { port });
  await openStorage(page, storage);
  await page.evaluate(change);
  // The database still works in what it was given.
  await page.waitForTimeout(1000);
  await storage.stop();
  app = await startApp({ port });
}

test("with 10,000 books on the shelf the splash takes no longer than it must", async () => {
  const page = await openApp();
  await passGuide(page);
  await changeStorage(page, () => {
    const { sampleShelf, storage } = storagePage;
    const { books } = sampleShelf({ books: 10_000, notes: 0 });
    return storage.books.putAll(books, { delta: null, notify: false });
  });
  const timeSplash = async () => {
    await page.goto(app.url);
    await page.getByRole("status").filter({ hasText: /\w/ }).waitFor();
    const begin = performance.now();
    // A locator would look for it only every half second by then.
    await page.waitForFunction(() => document.body.textContent.includes("Happy reading!"));
    const time = performance.now() - begin;
    await mainPage(page).waitFor();
    return time;
  };
  // Makes the lists of names, once.
  await timeSplash();
  expect(await timeSplash()).toBeLessThan(1500);
});

test("a shelf that can't be read is not shown as an empty one", async () => {
  const page = await openApp();
  await passGuide(page);
  await changeStorage(page, async () => {
    const db = await storagePage.storage.main.database();
    await db.query("pragma writable_schema = on");
    await db.write([{ sql: "update sqlite_schema set sql = 'lost' where name = 'books'" }]);
  });
  await page.goto(app.url);
  await page.getByRole("heading", { name: "Verolind could not start" }).waitFor();
});

test("readers whose wish list has moved are led to it, once", async () => {
  const page = await openApp();
  await passGuide(page);
  await changeStorage(page, () =>
    storagePage.storage.preferences.setBool("tutorial_need_to_show_wishlist", true),
  );
  await page.goto(app.url);
  await page.getByRole("dialog", { name: "Your wish list has a place" }).getByRole("button").first().click();
  await page.getByRole("heading", { name: "Wish list" }).waitFor();

  await page.reload();
  await mainPage(page).waitFor();
  await page.waitForTimeout(3000);
  expect(await page.getByRole("dialog").count()).toBe(0);
});
