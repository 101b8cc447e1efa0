import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { openStorage, startWithStorage } from "./openStorage";
import { screenOf } from "./screen";

let app: RunningApp;
let browser: BrowserContext;
let page: Page;
const lastYear = new Date().getFullYear() - 1;

beforeAll(async () => {
  app = await startWithStorage();
  browser = await openBrowser();
  page = await browser.newPage();
  await openStorage(page, app);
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
    await storagePage.skipGuide();
  }, lastYear);
  await page.goto(app.url);
});
afterAll(async () => {
  await browser.close();
  await app.stop();
});

const { button, tap } = screenOf(() => page);
const review = (year: number) => button(new RegExp(String(year))).last();

test("a year in review plays card after card, and its page closes by itself", async () => {
  await review(lastYear).click();
  await page.getByRole("heading", { name: `Year in review ${lastYear}` }).waitFor();
  // By itself, after five seconds.
  await page.getByText("book read to the end").waitFor();
  for (const words of ["pages turned", "was your thickest book"]) {
    await tap("Next");
    await page.getByText(words).waitFor();
  }
  await tap("Back");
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
  await expect.poll(() => review(lastYear).getAttribute("data-look")).toBe("seen");
});

test("the figures of a year lead to its books and to its months", async () => {
  await tap(/^Year by year/);
  await page.getByRole("combobox").selectOption(String(lastYear));
  await page.getByText("Emma").first().waitFor();
  await tap(/^Calendar for/);
  await tap(/: Emma$/);
  await page.getByRole("heading", { name: "Emma" }).waitFor();
  for (const _ of [1, 2, 3]) await page.keyboard.press("Escape");
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
});

test("who can't decide draws a card, and begins its book", async () => {
  await tap(/^Can’t decide/);
  await page.getByText("Choose a card").waitFor();
  await button("Pick a card for me").press("Enter");
  await tap("Start reading");
  await tap("Done");
  await page.getByText("Reading it for the first time").waitFor();
});

test("every card of a year in review is whole on a small phone and on one that lies on its side", async () => {
  await openStorage(page, app);
  const year = lastYear - 1;
  await page.evaluate(async (year) => {
    const { readingLife, storage } = storagePage;
    const now = new Date(year, 11, 31, 23);
    const { books } = readingLife({ books: 80, notes: 0, years: 1, sittings: 1.5, now });
    await storage.books.putAll(books, { delta: null });
  }, year);
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.goto(app.url);

  const faults: string[] = [];
  for (const [width, height] of [
    [320, 568],
    [780, 360],
  ] as const) {
    await page.setViewportSize({ width, height });
    await review(year).click();
    const bars = page.locator("[data-state]");
    await bars.last().waitFor({ state: "attached" });
    expect(await bars.count()).toBe(19);
    for (const [index, bar] of (await bars.all()).entries()) {
      await expect.poll(() => bar.getAttribute("data-state")).toBe("animating");
      const cutOff = await page.locator("[data-place]").last().evaluate(findCutOff);
      faults.push(...cutOff.map((part) => `${width} x ${height}, card ${index + 1}: ${part}`));
      await tap("Next");
    }
    await page.getByRole("navigation", { name: "Main pages" }).waitFor();
  }
  expect(faults).toEqual([]);
});

/** The words and pictures of a card that reach out of it. */
function findCutOff(card: Element): string[] {
  const room = card.getBoundingClientRect();
  const isWhole = ({ left, right, top, bottom }: DOMRect) =>
    left > room.left - 1 && right < room.right + 1 && top > room.top - 1 && bottom < room.bottom + 1;
  const found: string[] = [];
  const texts = document.createTreeWalker(card, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const range = document.createRange();
    range.selectNodeContents(texts.currentNode);
    if (![...range.getClientRects()].every(isWhole)) found.push(range.toString());
  }
  const pictures = [...card.querySelectorAll("img, svg:not(:empty), [role=img]")];
  return [...found, ...pictures.filter((each) => !isWhole(each.getBoundingClientRect())).map(String)];
}
