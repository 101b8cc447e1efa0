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

test("a table with pictures brings the same books, each once, elsewhere and back where it was made", async () => {
  await returnToSettings();
  await page.getByRole("button", { name: "Home" }).click();
  // Two of one name, which nothing but their covers tells apart.
  for (const colour of ["teal", "brown"]) await addBook("Sea; Sky", "Lee; Son", colour);
  await page.getByRole("button", { name: "You and your settings" }).click();
  const saved = await exportBooks("Spreadsheet (Excel)");
  expect(saved.name).toBe("Verolind.zip");
  const covers = coversIn(saved.content);
  expect(covers).toHaveLength(2);
  const texts = textsIn((await exportBooks("Text")).content);
  expect(Object.keys(texts)).toEqual(expect.arrayContaining(["Sea; Sky.txt", "Sea; Sky (1).txt"]));

  const otherBrowser = await openBrowser();
  try {
    const other = await openShelf(otherBrowser);
    for (const [tab, file] of [
      [other, "VEROLIND.ZIP"],
      [other, "Verolind (1).zip"],
      [page, "Verolind.zip"],
    ] as const) {
      await button("Import books", tab).click();
      await button("A spreadsheet saved by Verolind", tab).click();
      await choose(file, saved.content, tab);
      await button(/^Import books/, tab).click();
      await button(/^Welcome home, books!/, tab).waitFor();
      await returnToSettings(tab);
      const again = await exportBooks("Spreadsheet (Excel)", tab);
      expect(coversIn(again.content)).toEqual(covers);
      expect(textsIn((await exportBooks("Text", tab)).content)).toEqual(texts);
    }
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

async function addBook(title: string, author: string, colour: string): Promise<void> {
  await page
    .getByRole("button", { name: /^A new book/ })
    .first()
    .click();
  await button("Type it in").click();
  await shown().getByRole("textbox", { name: "Title" }).fill(title);
  await shown().getByRole("textbox", { name: "Total pages" }).fill("90");
  await button(/^Authors/).click();
  await page.keyboard.type(author);
  const picture = await page.evaluate(async (fill) => {
    const canvas = new OffscreenCanvas(60, 90);
    const pen = canvas.getContext("2d")!;
    pen.fillStyle = fill;
    pen.fillRect(0, 0, 60, 90);
    const content = await (await canvas.convertToBlob()).arrayBuffer();
    return [...new Uint8Array(content)];
  }, colour);
  await button("Choose a cover").click();
  const [chooser] = await Promise.all([page.waitForEvent("filechooser"), button("Choose a picture").click()]);
  await chooser.setFiles({ name: "cover.png", mimeType: "image/png", buffer: Buffer.from(picture) });
  await button("Use this part").click();
  await button("Save").click();
}

/** The sizes and first bytes are as good as names. */
function coversIn(archive: Buffer): string[] {
  const files = Object.entries(unzipSync(archive)).filter(([name]) => name.startsWith("books/"));
  return files.map(([, content]) => Buffer.from(content).toString("base64")).sort();
}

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
