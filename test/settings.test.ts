import { readFileSync } from "node:fs";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { passGuide } from "./passGuide";
import { screenOf } from "./screen";
import { setHidden } from "./setHidden";

let server: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  server = await startApp();
  browser = await openBrowser();
  page = await openApp();
  await passGuide(page);
  await page.close();
});
afterAll(async () => {
  await browser.close();
  await server.stop();
});

beforeEach(async () => {
  page = await openApp();
  await openSettings();
});
afterEach(() => page.close());

async function openApp(): Promise<Page> {
  const tab = await browser.newPage();
  await tab.goto(server.url);
  return tab;
}

const { shown, button, tap, goBack } = screenOf(() => page);
/** The last of the main pages, whatever it is called in the present language. */
const openSettings = (tab = page) => tab.locator("nav").getByRole("button").last().click();
/** Ends with the language's name in itself. */
const languageRow = () => button(/(English|العربية|polski|Bahasa Indonesia)$/);

/** The wheel of languages, once it has all of them: at first, there are only those in view. */
const languages = () =>
  shown()
    .getByRole("listbox")
    .filter({ hasText: /English.*polski/ });

/** The colour of the page, and how it is read. */
const look = () =>
  page.evaluate(() => {
    const { lang, dir } = document.documentElement;
    return `${getComputedStyle(document.body).getPropertyValue("--bg")} ${lang} ${dir}`;
  });

test("a new theme and a new language are seen at once, and after a restart", async () => {
  await tap("Colours");
  await tap("Coffee");
  await expect.poll(look).toBe("rgb(32 32 32 / 1) en ltr");
  await goBack();

  // Who comes back to his own language keeps it.
  await languageRow().click();
  for (const [key, name] of [
    ["End", "polski"],
    ["Home", "English"],
  ]) {
    await languages().press(key!);
    await shown().getByRole("option", { name, selected: true }).waitFor();
  }
  await goBack();
  await tap(/English$/);
  await shown().getByRole("option", { name: "العربية" }).click();
  await shown().getByRole("option", { name: "العربية", selected: true }).waitFor();
  // Whoever is still choosing keeps the words that he can read.
  await page.waitForTimeout(1500);
  expect(await look()).toBe("rgb(32 32 32 / 1) en ltr");
  await goBack();
  await expect.poll(look).toBe("rgb(32 32 32 / 1) ar rtl");
  await button(/العربية$/).waitFor();

  // What the app remembers for its first moment is not what it stores.
  await page.evaluate(() => localStorage.clear());
  await page.reload();
  await openSettings();
  expect(await look()).toBe("rgb(32 32 32 / 1) ar rtl");
});

test("what was changed on an open page is kept when the app is closed", async () => {
  await languageRow().click();
  await languages().press("End");
  await shown().getByRole("option", { name: "polski", selected: true }).waitFor();
  await setHidden(page, true);
  await expect.poll(look).toContain("pl ltr");
  await page.reload();
  await openSettings();
  await button(/polski$/).waitFor();
});

test("what was changed on an open page is kept when another tab takes over", async () => {
  await languageRow().click();
  await languages().press("End");
  await languages().press("ArrowUp");
  await shown().getByRole("option", { name: "Bahasa Indonesia", selected: true }).waitFor();
  const other = await openApp();
  await other.getByRole("main").getByRole("button").click();
  await openSettings(other);
  await other.getByRole("button", { name: /Bahasa Indonesia$/ }).waitFor();
  await other.close();
});

test("a theme is made, shared, deleted and opened again", async () => {
  await languageRow().click();
  await languages().press("Home");
  await shown().getByRole("option", { name: "English", selected: true }).waitFor();
  await goBack();
  await tap("Colours");
  await tap("Add a theme");
  await tap("Make your own");
  await shown().getByLabel("Name").fill("Sea");
  await goBack();
  await tap("Stay here");
  await tap("Text on the main colour");
  await shown().getByLabel("Colour code").fill("FFD0D0");
  await tap("Done");
  const sample = shown().getByText("Text on the main colour").last();
  await expect
    .poll(() => sample.evaluate((words) => getComputedStyle(words).color))
    .toBe("rgb(255, 208, 208)");
  await tap("Background");
  await shown().getByLabel("Colour code").fill("102A33");
  await tap("Done");
  await expect.poll(() => page.getByRole("dialog").count()).toBe(0);
  await tap("Save");
  await expect.poll(look).toContain("rgb(16 42 51 / 1)");

  const [file] = await Promise.all([page.waitForEvent("download"), tap("Share the theme")]);
  const theme = { name: file.suggestedFilename(), mimeType: "", buffer: readFileSync(await file.path()) };
  expect(theme.name).toBe("custom_1.theme");

  await tap("Delete");
  const number = await shown()
    .getByText(/^\d{6}$/)
    .textContent();
  await shown().getByRole("textbox").fill(number!);
  await tap("Yes, delete");
  await expect.poll(look).toContain("rgb(248 240 229 / 1)");
  expect(await button(/Sea/).count()).toBe(0);

  const open = async (buffer: Buffer) => {
    await tap("Add a theme");
    const [chooser] = await Promise.all([page.waitForEvent("filechooser"), tap("Open a theme file")]);
    await chooser.setFiles({ ...theme, buffer });
  };
  await open(Buffer.from("[]"));
  await shown().getByText("There is no theme in this file").waitFor();
  await tap("OK");
  await open(theme.buffer);
  await button(/Sea/).waitFor();
  expect(await look()).toContain("rgb(16 42 51 / 1)");
});
