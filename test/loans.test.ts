import type { BrowserContext, Page } from "playwright-core";
import { afterEach, beforeEach, expect, test } from "vitest";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { followNotifications } from "./followNotifications";
import { passGuide } from "./passGuide";
import { screenOf } from "./screen";

let app: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeEach(async () => {
  app = await startApp();
  browser = await openBrowser();
  await browser.grantPermissions(["notifications"], { origin: app.url });
  await browser.clock.install({ time: new Date(2026, 4, 5, 8, 30) });
  page = await browser.newPage();
  await page.goto(app.url);
  await passGuide(page);
});
afterEach(async () => {
  await browser.close();
  await app.stop();
});

const { field, tap } = screenOf(() => page);
const type = (name: string, text: string) => field(name).pressSequentially(text);
const heading = (name: string) => page.getByRole("heading", { name, exact: true }).last();

/** Puts a new book on the shelf. */
async function addBook(enterMore: () => Promise<void>): Promise<void> {
  await tap(/^A new book/);
  await tap("Type it in");
  await heading("Add a book").waitFor();
  await type("Title", "Emma");
  await type("Total pages", "474");
  await enterMore();
  await tap("Save");
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
}

async function borrowFor(days: string): Promise<void> {
  await tap("Add a loan");
  await heading("Add a loan").waitFor();
  await field("Number of days").fill(days);
  await tap("Save");
  await heading("Add a loan").waitFor({ state: "detached" });
}

test("a borrowed book is announced at nine; with the app closed at the next opening, or later that day", async () => {
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => true));
  const notices = await followNotifications(browser);
  await addBook(() => borrowFor("3"));
  const plan = () => page.evaluate(async () => (await caches.match("/booksToReturn"))?.json());
  await expect.poll(plan).toHaveLength(3);
  expect(notices).toEqual([]);
  await page.clock.fastForward("30:00");
  await expect.poll(() => notices).toContain("A borrowed book is due back in 3 days");

  await page.goto("about:blank");
  await page.clock.fastForward("48:00:00");
  await page.goto(app.url);
  await expect.poll(() => notices, { timeout: 15_000 }).toContain("A borrowed book is due back in 1 day");

  // A plan that the home page leaves alone. The service worker goes by the machine's clock.
  await page.evaluate(async (time) => {
    const notices = [{ id: 1, title: "Later that day", time }];
    await (await caches.open("planned-notices")).put("/timer", new Response(JSON.stringify(notices)));
  }, Date.now() - 1000);
  await wakeServiceWorker();
  await expect.poll(() => notices).toContain("Later that day");
});

/** As the browser does from time to time, for an app that was added to the home screen. */
async function wakeServiceWorker(): Promise<void> {
  const devtools = await browser.newCDPSession(page);
  const registrationId = await new Promise<string>((resolve) => {
    devtools.on("ServiceWorker.workerRegistrationUpdated", ({ registrations }) => {
      if (registrations[0]) resolve(registrations[0].registrationId);
    });
    void devtools.send("ServiceWorker.enable");
  });
  const event = { origin: app.url, registrationId, tag: "notices" };
  await devtools.send("ServiceWorker.dispatchPeriodicSyncEvent", event);
}

test("prices in several currencies are read back as entered, and a returned book leaves every list", async () => {
  await addBook(async () => {
    for (const [currency, typed, shown] of [
      ["EUR", "1250", "€12.50"],
      ["JPY", "1400", "¥1,400"],
      ["KWD", "1234", "KWD 1.234"],
    ]) {
      await tap("Add a purchase");
      await heading("Add a purchase").waitFor();
      await tap(/^Not in/);
      await page.getByPlaceholder("Search").fill(currency!);
      await tap(new RegExp(currency!));
      await type("Price", typed!);
      await tap("Save");
      await page.getByText(shown!).waitFor();
    }
    await borrowFor("10");
  });

  await page.getByText("Due back in 10 days - 1 book").click();
  await tap(/Emma/);
  await page.getByText("€12.50 + ¥1,400 + KWD 1.234").click();
  await heading("Purchases").waitFor();
  expect(await page.getByText(/^(€|¥|KWD)[^+]+$/).allTextContents()).toEqual([
    "€12.50",
    "¥1,400",
    "KWD\u00a01.234",
  ]);
  await page.keyboard.press("Escape");
  await page.getByText("Due back in 10 days").last().click();
  await tap("Mark as returned");
  await tap("OK");
  await page.getByText("Returned on").waitFor();
  await page.keyboard.press("Escape");
  await page.keyboard.press("Escape");
  await page.getByText("0 borrowed books").waitFor();
  await page.keyboard.press("Escape");
  await heading("Your reading log").waitFor();
  await expect.poll(() => page.getByText("Books to return").count()).toBe(0);
});
