import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import type { BooksLayout } from "@/model/settings/settingsOptions";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { startPage } from "./page";

let server: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  server = await startPage("test/pages/shelf.html");
  browser = await openBrowser();
  page = await browser.newPage();
  await page.goto(`${server.url}/test/pages/shelf.html`);
  await page.waitForFunction(() => "shelfPage" in globalThis);
});
beforeEach(() => page.evaluate(() => shelfPage.fill(500)));
afterAll(async () => {
  await browser.close();
  await server.stop();
});

/** The first item below the page's bar, and how high it stands. */
const seen = () =>
  page.evaluate(() => {
    const items = [...document.querySelectorAll("li")].map((item) => ({
      text: item.textContent,
      top: Math.round(item.getBoundingClientRect().top),
    }));
    return items.filter(({ top }) => top > 100).sort((a, b) => a.top - b.top)[0];
  });

async function scrollTo(place: "middle" | "end"): Promise<void> {
  await page.evaluate(async (isToEnd) => {
    let scroller = document.querySelector("li")!.parentElement!;
    while (
      scroller.scrollHeight === scroller.clientHeight ||
      getComputedStyle(scroller).overflowY === "visible"
    ) {
      scroller = scroller.parentElement!;
    }
    const frame = () => new Promise((painted) => requestAnimationFrame(painted));
    for (let still = 0; still < 20; still++) {
      const before = scroller.scrollTop;
      scroller.scrollTop += 600;
      if (scroller.scrollTop > before) still = 0;
      if (!isToEnd && scroller.scrollTop > 6000) break;
      await frame();
    }
  }, place === "end");
}

test("what the reader looks at stays where it is while books come and go above it", async () => {
  await page.evaluate(() => shelfPage.choose("list"));
  await page.evaluate(() => shelfPage.open());
  await page.getByText("500 books").waitFor();
  await page.locator("li").nth(5).waitFor();
  await scrollTo("middle");
  const before = await seen();

  await page.evaluate(async () => {
    // The topmost book in sight moves to the start of the list.
    const items = [...document.querySelectorAll("li")];
    const [first] = items.filter((item) => item.getBoundingClientRect().bottom > 0);
    const newest = { field: "updated_at", ascending: false };
    const [book] = await shelfPage.books.find({
      sort: newest,
      limit: 1,
      offset: Number(first!.dataset.index) - 1,
    });
    await shelfPage.books.change(book!.key, (edited) => {
      edited.curPage++;
    });
    for (let number = 1; number <= 5; number++) {
      await shelfPage.books.addNew(new shelfPage.BookModel(`New ${number}`));
    }
  });
  await expect.poll(() => page.getByText("505 books").count()).toBe(1);
  await expect.poll(seen).toEqual(before);

  await page.evaluate(async () => {
    const newest = { field: "updated_at", ascending: false };
    for (const book of await shelfPage.books.find({ sort: newest, limit: 4 }))
      await shelfPage.books.remove(book);
  });
  await expect.poll(() => page.getByText("501 books").count()).toBe(1);
  await expect.poll(seen).toEqual(before);
  await page.keyboard.press("Escape");
  await page.getByText("501 books").waitFor({ state: "detached" });
});

test("a turned phone, and rows in place of a grid, still show the books that the reader was looking at", async () => {
  await page.evaluate(() => shelfPage.choose("grid"));
  await page.evaluate(() => shelfPage.open());
  await page.getByText("500 books").waitFor();
  await page.locator("li").nth(5).waitFor();
  await scrollTo("middle");
  const { text } = (await seen())!;
  const book = page.locator("li", { hasText: text! }).first();
  const turn = (width: number, height: number) => () => page.setViewportSize({ width, height });
  const choose = (layout: BooksLayout) => () => page.evaluate((name) => shelfPage.choose(name), layout);
  for (const change of [turn(844, 390), turn(390, 844), choose("list"), choose("grid")]) {
    await change();
    await expect.poll(async () => ((await book.boundingBox())?.y ?? -1) > 0).toBe(true);
    expect((await book.boundingBox())!.y).toBeLessThan(390);
  }
  await page.keyboard.press("Escape");
  await page.getByText("500 books").waitFor({ state: "detached" });
});

test("a list is put in another order with the keyboard, and scrolled to its last book", async () => {
  const last = await page.evaluate(async () => {
    const newest = { field: "updated_at", ascending: false };
    return (await shelfPage.books.find({ sort: newest, limit: 1 }))[0]!.value.title;
  });
  await page.evaluate(() => shelfPage.choose("grid"));
  await page.evaluate(() => shelfPage.open());
  await page.getByText("500 books").waitFor();
  await page.getByRole("button", { name: /^Sort by/ }).press("Enter");
  await page.getByRole("listbox").press("ArrowDown");
  await page.getByRole("option", { name: "Longest unchanged first", selected: true }).waitFor();
  await page.keyboard.press("Enter");
  await expect.poll(() => page.getByRole("listbox").count()).toBe(0);
  await page.locator("li").nth(5).waitFor();
  await scrollTo("end");
  expect(await page.locator("li").last().textContent()).toContain(last);
});
