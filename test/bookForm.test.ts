import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { passGuide } from "./passGuide";
import { screenOf } from "./screen";

let server: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  server = await startApp();
  browser = await openBrowser();
  page = await browser.newPage();
  await page.goto(server.url);
  await passGuide(page);
});
afterAll(async () => {
  await browser.close();
  await server.stop();
});

const { shown, field, button } = screenOf(() => page);
const hasFocus = (name: string) => field(name).and(page.locator(":focus")).waitFor();

async function keys(...names: string[]): Promise<void> {
  for (const name of names) await page.keyboard.press(name);
}

test("a reader who types before the page has come to rest is not interrupted", async () => {
  await button(/^A new book/).press("Enter");
  await button("Type it in").press("Enter");
  await field("ISBN").pressSequentially("978", { delay: 300 });
  expect(await field("ISBN").inputValue()).toBe("978");
  await keys("Escape");
  await button("Don’t save").press("Enter");
  await button(/^A new book/).waitFor();
});

test("a book is entered with the keyboard alone, and its form is not left by accident", async () => {
  await button(/^A new book/).press("Enter");
  await button("Type it in").press("Enter");
  await hasFocus("Title");
  await expect.poll(() => shown().getByText("Required").count()).toBe(2);
  await page.keyboard.type("Emma");
  await button("Save").press("Enter");

  // What is missing gets the focus once the message is closed.
  await shown().getByText("Please enter how many pages the book has").waitFor();
  await keys("Enter");
  await hasFocus("Total pages");
  await page.keyboard.type("474");
  await expect.poll(() => shown().getByText("Required").count()).toBe(0);

  await keys("Escape");
  await shown().getByText("What you entered hasn’t been saved yet.").waitFor();
  await keys("Enter");
  await expect.poll(() => field("Title").inputValue()).toBe("Emma");

  await button("Add tags").press("Enter");
  await field("Type a tag, then a space").fill("classics");
  await keys("Escape");
  await shown().getByText("What you entered hasn’t been saved yet.").waitFor();
  await keys("Enter");
  await button("Save").press("Enter");
  await button("#classics").waitFor();

  await button(/^Status/).press("Enter");
  await keys("ArrowDown", "Enter");
  await button("Save").press("Enter");
  // Whoever reads has begun a streak, which is celebrated first.
  await shown().getByText("Current streak").waitFor();
  await keys("Escape");
  await button(/^Emma/).first().press("Enter");

  await button("More").press("Enter");
  await button("Edit the book").press("Enter");
  await expect.poll(() => field("Total pages").inputValue()).toBe("474");
  await field("Title").fill("Emma, a novel");
  await button("Save").press("Enter");
  await shown().getByText("Emma, a novel").first().waitFor();
});
