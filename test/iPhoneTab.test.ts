import { readFileSync } from "node:fs";
import type { BrowserContext, Page } from "playwright-core";
import { afterEach, beforeEach, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { openStorage, startWithStorage } from "./openStorage";
import { passGuide } from "./passGuide";
import { shown, tap } from "./screen";

let server: RunningApp;
let browsers: BrowserContext[];

beforeEach(async () => {
  browsers = [];
  server = await startWithStorage();
});
afterEach(async () => {
  for (const browser of browsers) await browser.close();
  await server.stop();
});

/** An iPhone has two storages that know nothing of each other: the tab's, and that of the app on the home screen. */
async function openIPhone({ isOnHomeScreen }: { isOnHomeScreen: boolean }): Promise<Page> {
  const browser = await openBrowser();
  browsers.push(browser);
  const page = await browser.newPage();
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.addInitScript((standalone) => {
    Object.defineProperty(navigator, "standalone", { value: standalone });
    if (!standalone) Reflect.deleteProperty(window, "Notification");
  }, isOnHomeScreen);
  return page;
}

const mainPage = (page: Page) => page.getByRole("navigation", { name: "Main pages" });
const advice = (page: Page) => shown(page).getByRole("heading", { name: "Put Verolind on your home screen" });

/** All that the reader has entered. */
async function readShelf(page: Page) {
  await openStorage(page, server);
  return page.evaluate(async () => {
    const { files, storage } = storagePage;
    const pictures = await files.filesBelow("/documents/verolind_data/images");
    return {
      books: await storage.books.find(),
      notes: await storage.notes.find(),
      pictures: pictures.map(({ path, size }) => [path, size]),
      theme: (await storage.settings.get())?.theme,
    };
  });
}

test("in a tab of an iPhone a new reader hears of the home screen before the first book, and can go on", async () => {
  const page = await openIPhone({ isOnHomeScreen: false });
  await page.goto(server.url);
  const guided = passGuide(page);
  await advice(page).waitFor();
  expect(await mainPage(page).count()).toBe(0);
  await shown(page).getByText("From now on, open Verolind there").waitFor();
  await tap(page, "Maybe later");
  await guided;

  // Notifications come only from there, too.
  for (const name of ["You and your settings", "Daily reminder", "Only from there"]) await tap(page, name);
  await advice(page).waitFor();
});

test("books in a tab of an iPhone are taken along to its home screen, which is offered once", async () => {
  const tab = await openIPhone({ isOnHomeScreen: false });
  await openStorage(tab, server);
  await tab.evaluate(async () => {
    const { files, paintCovers, sampleShelf, SettingsModel, skipGuide, storage, ThemeModel } = storagePage;
    const { books, notes } = sampleShelf({ books: 20, notes: 10 });
    await paintCovers(books, files);
    await storage.books.putAll(books, { delta: null });
    await storage.notes.putAll(notes, { delta: null });
    const theme = ThemeModel.preset("dark");
    await storage.settings.save(Object.assign(SettingsModel.defaults(), { theme }));
    await skipGuide();
  });
  await tab.goto(server.url);
  await advice(tab).waitFor();
  const [file] = await Promise.all([tab.waitForEvent("download"), tap(tab, "Save a backup as a file")]);
  const backup = { name: file.suggestedFilename(), buffer: readFileSync(await file.path()) };
  await tap(tab, "Maybe later");
  // No reader reloads before the browser itself has noted the step back.
  await tab.waitForTimeout(500);
  await tab.reload();
  await mainPage(tab).waitFor();
  await tab.waitForTimeout(4000);
  expect(await advice(tab).count()).toBe(0);

  const app = await openIPhone({ isOnHomeScreen: true });
  await app.goto(server.url);
  await passGuide(app);
  for (const name of ["You and your settings", "Import books", "A Verolind backup or database"])
    await tap(app, name);
  const chooser = app.waitForEvent("filechooser");
  await tap(app, "Choose a backup");
  await (await chooser).setFiles({ ...backup, mimeType: "" });
  await tap(app, "Import books");
  await app.getByText(/^ver\. /).waitFor();
  await mainPage(app).waitFor();
  const [taken, left] = [await readShelf(app), await readShelf(tab)];
  expect(taken).toEqual(left);
  expect([taken.books.length, taken.notes.length]).toEqual([20, 10]);
  expect(taken.pictures.length).toBeGreaterThan(10);
});
