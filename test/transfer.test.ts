import { readFileSync } from "node:fs";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { passGuide } from "./passGuide";

let server: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  server = await startApp();
  browser = await openBrowser();
  page = await openShelf(browser);
});
afterAll(async () => {
  await browser.close();
  await server.stop();
});

async function openShelf(profile: BrowserContext): Promise<Page> {
  const tab = await profile.newPage();
  await tab.goto(server.url);
  await passGuide(tab);
  await tab.getByRole("button", { name: "You and your settings" }).click();
  return tab;
}

const shown = (tab = page) => tab.locator("[role=main]:not([inert]), [role=dialog]:not([inert])").last();
const button = (name: string | RegExp, tab = page) => shown(tab).getByRole("button", { name });

async function choose(name: string, buffer: Buffer, tab = page): Promise<void> {
  const [chooser] = await Promise.all([tab.waitForEvent("filechooser"), button(/^Choose a/, tab).click()]);
  await chooser.setFiles({ name, mimeType: "", buffer });
}

/** The title and what else stands on each card of a list. */
const cards = (tab = page) => shown(tab).locator("li").allTextContents();

test("the sample table is filled in, opened and taken over", async () => {
  await button("Bring in books").click();
  await button("A table in our layout").click();
  const [file] = await Promise.all([page.waitForEvent("download"), button("Get the sample table").click()]);
  expect(file.suggestedFilename()).toBe("sample.csv");
  const sample = readFileSync(await file.path(), "utf8");

  await choose("list.txt", Buffer.from(sample));
  await shown().getByText("This is no .csv file").waitFor();
  await choose("list.csv", Buffer.from(sample.replace("Rating,", "")));
  await shown().getByText("These columns are missing in the file: Rating").waitFor();
  await choose("list.csv", Buffer.from(sample.replace("To read", "Maybe")));
  await button(/^Bring in books/).click();
  await shown().getByText("how far you are with the book").waitFor();
  await button("OK").click();
  await button(/^Maybe/).click();
  await button("Not started").click();
  await button(/^Bring in books/).click();
  await button(/^Welcome home, books!/).click();
  await shown().getByText("5 books were saved").waitFor();
  await expect.poll(cards).toHaveLength(5);
});
