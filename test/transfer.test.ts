import { readFileSync } from "node:fs";
import { strFromU8, unzipSync } from "fflate";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { passGuide } from "./passGuide";

/** One book, written in the code page 949. */
const KOREAN_LIST =
  "tbW8rbjtLMDbsKEsw+LGx7vnLElTQk4sx6XB9iC4tcWpLMDluKMsRS1CT09LLMbkwMzB9izD4sbHs6/CpSy1trytu/PFwizG8sGhLMfRwdnG8g0KjGO55rCix88sw9ax4sDOLLy8sOi75yw4OTMzODAwMDExLCy80ryzLDAsMzIwLDE5OTAwNTAxLMDQICDAvSw0LLTZvcMgwNCw7SC9zbTZDQo=";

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
  await button("Import books").click();
  await button("A spreadsheet in our layout").click();
  const [file] = await Promise.all([page.waitForEvent("download"), button("Get the template").click()]);
  expect(file.suggestedFilename()).toBe("sample.csv");
  const sample = readFileSync(await file.path(), "utf8");

  await choose("list.txt", Buffer.from(sample));
  await shown().getByText("This isn’t a .csv file").waitFor();
  await choose("list.csv", Buffer.from(sample.replace("Rating,", "")));
  await shown().getByText("These columns are missing from the file: Rating").waitFor();
  await choose("list.csv", Buffer.from(sample.replace("To read", "Maybe")));
  await button(/^Import books/).click();
  await shown().getByText("choose a reading status").waitFor();
  await button("OK").click();
  await button(/^Maybe/).click();
  await button("Not started").click();
  await button(/^Import books/).click();
  await button(/^Welcome home, books!/).click();
  await shown().getByText("5 books were saved").waitFor();
  await expect.poll(cards).toHaveLength(5);
});

test("the books of an exported table are the same in another browser", async () => {
  await returnToSettings();
  const table = await exportBooks("Spreadsheet (Excel)");
  expect(table.name).toBe("Verolind.xlsx");
  const text = await exportBooks("Text");

  const otherBrowser = await openBrowser();
  try {
    const other = await openShelf(otherBrowser);
    await button("Import books", other).click();
    await button("A spreadsheet saved by Verolind", other).click();
    await choose(table.name, table.content, other);
    await button(/^Import books/, other).click();
    await button(/^Welcome home, books!/, other).waitFor();
    await returnToSettings(other);
    expect(textsIn((await exportBooks("Text", other)).content)).toEqual(textsIn(text.content));
    expect(Object.keys(textsIn(text.content))).toHaveLength(5);
  } finally {
    await otherBrowser.close();
  }
});

test("a list in the Korean code page comes in as it was written", async () => {
  await returnToSettings();
  await button("Import books").click();
  await button("Daily Book Pro").click();
  await choose("books.csv", Buffer.from(KOREAN_LIST, "base64"));
  await button(/^Import books/).click();
  await button(/^Welcome home, books!/).click();
  await expect.poll(cards).toEqual([expect.stringContaining("똠방각하")]);
});

async function returnToSettings(tab = page): Promise<void> {
  const settings = tab.getByRole("button", { name: "You and your settings" });
  while (!(await settings.isVisible())) {
    await tab.keyboard.press("Escape");
    await tab.waitForTimeout(500);
  }
}

async function exportBooks(format: string, tab = page): Promise<{ name: string; content: Buffer }> {
  await button("Save as a file", tab).click();
  await shown(tab).getByRole("radio", { name: format }).click();
  const [file] = await Promise.all([tab.waitForEvent("download"), button("Save as a file", tab).click()]);
  await tab.getByRole("button", { name: "You and your settings" }).waitFor();
  return { name: file.suggestedFilename(), content: readFileSync(await file.path()) };
}

function textsIn(archive: Buffer): Record<string, string> {
  return Object.fromEntries(
    Object.entries(unzipSync(archive)).map(([name, text]) => [name, strFromU8(text)]),
  );
}
