import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { openStorage, startWithStorage } from "./openStorage";
import { screenOf } from "./screen";

let server: RunningApp;
let browser: BrowserContext;
let page: Page;
const { tap } = screenOf(() => page);

beforeAll(async () => {
  server = await startWithStorage();
  browser = await openBrowser();
});
afterAll(async () => {
  await browser.close();
  await server.stop();
});

beforeEach(async () => {
  page = await browser.newPage();
  await openStorage(page, server);
  await page.evaluate(async () => {
    const { skipGuide, storage } = storagePage;
    await skipGuide();
    await storage.books.clear({ delta: null });
    await storage.goals.clear({ delta: null });
  });
});
afterEach(() => page.close());

test("who reads on the next day sees his streak grow and his goal reached, and finds both again", async () => {
  await page.evaluate(async () => {
    const { BookModel, GoalModel, storage } = storagePage;
    const book = new BookModel("Emma", { totalPage: 300 });
    const now = new Date();
    book.newRead("READING").start = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1).getTime();
    await storage.books.addNew(book);
    await storage.goals.addNew(new GoalModel({ condition: "page", goal: 20 }), { key: "daily_0" });
  });

  await page.goto(server.url);
  await page.getByRole("button", { name: /^Reading streak 1 day / }).waitFor();
  await tap(/^p\. 0/);
  await tap(/^You’re now at/);
  await tap("Type it in");
  await page.getByRole("textbox").fill("30");
  await page.keyboard.press("Enter");
  await tap("Save");

  await page.getByText("Current streak").waitFor();
  await expect.poll(() => page.getByRole("main").last().innerText()).toContain("2");
  await tap("Back");
  await page.getByRole("heading", { name: "Well read!" }).waitFor();
  await tap("Back");
  await page.getByRole("dialog", { name: "You did it!" }).getByText("150%").waitFor();
  await tap("Close");
  await page.getByRole("dialog").waitFor({ state: "detached" });

  await tap(/^Reading days/);
  await page.getByRole("button", { name: /Goal: 20 pages 30 pages read/ }).waitFor();
  await page.getByText("p. 0 ~ p. 30").waitFor();
  await tap("Back");
  await page.getByRole("button", { name: /^Reading streak 2 days / }).waitFor();
});

test("who begins a book isn't kept from reading it: his streak is celebrated back on the main page", async () => {
  await page.evaluate(async () => {
    const { BookModel, storage } = storagePage;
    await storage.books.addNew(new BookModel("Persuasion", { totalPage: 300 }));
  });
  await page.goto(server.url);
  // From then on the days are watched.
  await page.getByRole("navigation").waitFor();
  await page.waitForTimeout(1500);
  await tap("Persuasion");
  await tap("Start reading");
  await tap("Done");
  await page.getByRole("button", { name: "Reading timer" }).last().waitFor();
  await page.waitForTimeout(1500);
  expect(await page.getByText("Current streak").count()).toBe(0);
  await tap("Back");
  await page.getByText("Current streak").waitFor();
});

test("an app that is left open over midnight tells the new day of a reading, and of a loan", async () => {
  await browser.clock.install({ time: new Date(2026, 4, 20, 23, 58) });
  await page.evaluate(async () => {
    const { BookModel, storage } = storagePage;
    const rentals = [{ rental_at: Date.now(), days: 1, from: "", memo: "" }];
    const book = BookModel.fromJson({ title: "Emma", rentals });
    book.newRead("READING");
    await storage.books.addNew(new BookModel("Emma", book));
  });
  await page.goto(server.url);
  for (const [day, due] of [
    ["Day 1", "Due back in 1 day"],
    ["Day 2", "Due back today"],
  ]) {
    await page.getByText(day!, { exact: true }).waitFor();
    await page.getByText(due!).waitFor();
    await page.clock.fastForward("05:00");
  }
});
