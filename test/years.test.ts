import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { startPage } from "./page";

let app: RunningApp;
let browser: BrowserContext;
let page: Page;
const lastYear = new Date().getFullYear() - 1;

beforeAll(async () => {
  app = await startPage(["index.html", "test/pages/storage.html"]);
  browser = await openBrowser();
  page = await browser.newPage();
  await page.goto(`${app.url}/test/pages/storage.html`);
  await page.waitForFunction(() => "storagePage" in globalThis);
  await page.evaluate(async (year) => {
    const { BookModel, ReadRecordModel, storage } = storagePage;
    const end = new Date(year, 4, 20).getTime();
    const read = new ReadRecordModel({
      status: "DONE",
      start: end - 1e9,
      end,
      star: 4.5,
      realTotalPage: 320,
    });
    await storage.books.addNew(
      new BookModel("Emma", { reads: [read], realTotalPage: 320, authors: ["Jane"] }),
    );
    await storage.books.addNew(new BookModel("Persuasion"));
    await storage.books.addNew(new BookModel("Lady Susan"));
    await storage.preferences.setBool("read_how_to_use", true);
    await storage.preferences.setBool("sign_in_request_enabled", false);
  }, lastYear);
  await page.goto(app.url);
});
afterAll(async () => {
  await browser.close();
  await app.stop();
});

const button = (name: string | RegExp) => page.getByRole("button", { name }).last();

test("a year in review plays card after card, and its page closes by itself", async () => {
  await button(String(lastYear)).click();
  await page.getByRole("heading", { name: `Year in review ${lastYear}` }).waitFor();
  // By itself, after five seconds.
  await page.getByText("books read to the end").waitFor();
  for (const words of ["pages turned", "was your thickest book"]) {
    await button("Next").click();
    await page.getByText(words).waitFor();
  }
  await button("Back").click();
  await page.getByText("pages turned").waitFor();
  // To the last card and beyond it, until the page is gone.
  await button("Next").evaluate(async (next) => {
    while (next.isConnected) {
      (next as HTMLElement).click();
      await new Promise(requestAnimationFrame);
    }
  });
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
  await page.reload();
  await expect.poll(() => button(String(lastYear)).getAttribute("data-look")).toBe("seen");
});

test("the figures of a year lead to its books and to its months", async () => {
  await button(/^Year by year/).click();
  await page.getByRole("combobox").selectOption(String(lastYear));
  await page.getByText("Emma").first().waitFor();
  await button(/^Calendar for/).click();
  await button(/: Emma$/).click();
  await page.getByRole("heading", { name: "Emma" }).waitFor();
  for (const _ of [1, 2, 3]) await page.keyboard.press("Escape");
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
});

test("who can't decide draws a card, and begins its book", async () => {
  await button(/^Can’t decide/).click();
  await page.getByText("Choose a card").waitFor();
  await button("Pick a card for me").press("Enter");
  await button("Start reading").click();
  await button("Done").click();
  await page.getByText("Reading it for the first time").waitFor();
});
