import type { BrowserContext } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { startPage } from "./page";

let server: RunningApp;
let browser: BrowserContext;

beforeAll(async () => {
  server = await startPage(["index.html", "test/pages/storage.html"]);
  browser = await openBrowser();
});
afterAll(async () => {
  await browser.close();
  await server.stop();
});

test("who reads on the next day sees his streak grow and his goal reached, and finds both again", async () => {
  const page = await browser.newPage();
  await page.goto(`${server.url}/test/pages/storage.html`);
  await page.waitForFunction(() => "storagePage" in globalThis);
  await page.evaluate(async () => {
    const { BookModel, GoalModel, storage } = storagePage;
    const book = new BookModel("Emma", { totalPage: 300 });
    const now = new Date();
    book.newRead("READING").start = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1).getTime();
    await storage.books.addNew(book);
    await storage.goals.addNew(new GoalModel({ condition: "page", goal: 20 }), { key: "daily_0" });
    await storage.preferences.setBool("read_how_to_use", true);
    await storage.preferences.setBool("sign_in_request_enabled", false);
  });

  await page.goto(server.url);
  const press = (name: string | RegExp) => page.getByRole("button", { name }).first().click();
  await page.getByRole("button", { name: /^Reading streak 1 day / }).waitFor();
  await press(/^p\. 0/);
  await press(/^You’re now at/);
  await press("Type it in");
  await page.getByRole("textbox").fill("30");
  await page.keyboard.press("Enter");
  await press("Save");

  await page.getByText("Current streak").waitFor();
  await expect.poll(() => page.getByRole("main").last().innerText()).toContain("2");
  await press("Back");
  await page.getByRole("heading", { name: "Well read!" }).waitFor();
  await press("Back");
  await page.getByRole("dialog", { name: "You did it!" }).getByText("150%").waitFor();
  await press("Close");
  await page.getByRole("dialog").waitFor({ state: "detached" });

  await press(/^Reading days/);
  await page.getByRole("button", { name: /Goal: 20 pages 30 pages read/ }).waitFor();
  await page.getByText("p. 0 ~ p. 30").waitFor();
  await press("Back");
  await page.getByRole("button", { name: /^Reading streak 2 days / }).waitFor();
});
