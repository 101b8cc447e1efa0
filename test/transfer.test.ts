import { readFileSync } from "node:fs";
import { strFromU8, unzipSync } from "fflate";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { exportBooks } from "./exportBooks";
import { openStorage, startWithStorage } from "./openStorage";
import { button, shown, tap } from "./screen";

/** One book, written in the code page 949. */
const KOREAN_LIST =
  "tbW8rbjtLMDbsKEsw+LGx7vnLElTQk4sx6XB9iC4tcWpLMDluKMsRS1CT09LLMbkwMzB9izD4sbHs6/CpSy1trytu/PFwizG8sGhLMfRwdnG8g0KjGO55rCix88sw9ax4sDOLLy8sOi75yw4OTMzODAwMDExLCy80ryzLDAsMzIwLDE5OTAwNTAxLMDQICDAvSw0LLTZvcMgwNCw7SC9zbTZDQo=";

const SAMPLE = readFileSync("public/res/sample/sample.csv", "utf8");

let server: RunningApp;
const browsers: BrowserContext[] = [];
let page: Page;

beforeAll(async () => {
  server = await startWithStorage();
});
afterAll(() => server.stop());

beforeEach(async () => {
  page = await openShelf();
});
afterEach(async () => {
  for (const browser of browsers.splice(0)) await browser.close();
});

/** The settings of a reader who knows the app, in a browser of its own. Each colour is the cover of a book. */
async function openShelf(...colours: string[]): Promise<Page> {
  const browser = await openBrowser();
  browsers.push(browser);
  const tab = await browser.newPage();
  await openStorage(tab, server);
  await tab.evaluate(async (colours) => {
    const { BookModel, files, skipGuide, storage } = storagePage;
    await skipGuide();
    for (const colour of colours) {
      const canvas = new OffscreenCanvas(60, 90);
      const pen = canvas.getContext("2d")!;
      pen.fillStyle = colour;
      pen.fillRect(0, 0, 60, 90);
      const image = `verolind_data/images/books/${colour}.png`;
      await files.write(`/documents/${image}`, await canvas.convertToBlob());
      await storage.books.addNew(new BookModel("Sea; Sky", { authors: ["Lee; Son"], totalPage: 90, image }));
    }
  }, colours);
  await tab.goto(server.url);
  await tap(tab, "You and your settings");
  return tab;
}

async function choose(name: string, buffer: Buffer, tab = page): Promise<void> {
  const [chooser] = await Promise.all([tab.waitForEvent("filechooser"), tap(tab, /^Choose a/)]);
  await chooser.setFiles({ name, mimeType: "", buffer });
}

async function importBooks(source: string, file: string, content: Buffer, tab = page): Promise<void> {
  await tap(tab, "Import books");
  await tap(tab, source);
  await choose(file, content, tab);
  await tap(tab, /^Import books/);
  await button(tab, /^Welcome home, books!/).waitFor();
}

/** The title and what else stands on each card of a list. */
const cards = () => shown(page).locator("li").allTextContents();

test("the sample table is filled in, opened and taken over", async () => {
  await tap(page, "Import books");
  await tap(page, "A spreadsheet in our layout");
  const [file] = await Promise.all([page.waitForEvent("download"), tap(page, "Get the template")]);
  expect(file.suggestedFilename()).toBe("sample.csv");
  const sample = readFileSync(await file.path(), "utf8");

  await choose("list.txt", Buffer.from(sample));
  await shown(page).getByText("This isn’t a .csv file").waitFor();
  await choose("list.csv", Buffer.from(sample.replace("Rating,", "")));
  await shown(page).getByText("These columns are missing from the file: Rating").waitFor();
  await choose("list.csv", Buffer.from(sample.replace("To read", "Maybe")));
  await tap(page, /^Import books/);
  await shown(page).getByText("choose a reading status").waitFor();
  await tap(page, "OK");
  await button(page, /^Maybe/)
    .and(page.locator(":focus"))
    .waitFor();
  await tap(page, /^Maybe/);
  await tap(page, "Not started");
  await tap(page, /^Import books/);
  await tap(page, /^Welcome home, books!/);
  await shown(page).getByText("5 books were saved").waitFor();
  await expect.poll(cards).toHaveLength(5);
});

test("the books of an exported table are the same in another browser", async () => {
  await importBooks("A spreadsheet in our layout", "list.csv", Buffer.from(SAMPLE));
  await returnToSettings();
  const table = await exportBooks(page, "Spreadsheet (Excel)");
  expect(table.name).toBe("Verolind.xlsx");
  const text = await exportBooks(page, "Text");

  const other = await openShelf();
  await importBooks("A spreadsheet saved by Verolind", table.name, table.content, other);
  await returnToSettings(other);
  expect(textsIn((await exportBooks(other, "Text")).content)).toEqual(textsIn(text.content));
  expect(Object.keys(textsIn(text.content))).toHaveLength(5);
});

test("a table with pictures brings the same books, each once, elsewhere and back where it was made", async () => {
  // Two of one name, which nothing but their covers tells apart.
  const first = await openShelf("teal", "brown");
  const saved = await exportBooks(first, "Spreadsheet (Excel)");
  expect(saved.name).toBe("Verolind.zip");
  const covers = coversIn(saved.content);
  expect(covers).toHaveLength(2);
  const texts = textsIn((await exportBooks(first, "Text")).content);
  expect(Object.keys(texts)).toEqual(expect.arrayContaining(["Sea; Sky.txt", "Sea; Sky (1).txt"]));

  for (const [tab, file] of [
    [page, "VEROLIND.ZIP"],
    [page, "Verolind (1).zip"],
    [first, "Verolind.zip"],
  ] as const) {
    await importBooks("A spreadsheet saved by Verolind", file, saved.content, tab);
    await returnToSettings(tab);
    const again = await exportBooks(tab, "Spreadsheet (Excel)");
    expect(coversIn(again.content)).toEqual(covers);
    expect(textsIn((await exportBooks(tab, "Text")).content)).toEqual(texts);
  }
});

test("a list in the Korean code page comes in as it was written", async () => {
  await importBooks("Daily Book Pro", "books.csv", Buffer.from(KOREAN_LIST, "base64"));
  await tap(page, /^Welcome home, books!/);
  await expect.poll(cards).toEqual([expect.stringContaining("똠방각하")]);
});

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

function textsIn(archive: Buffer): Record<string, string> {
  return Object.fromEntries(
    Object.entries(unzipSync(archive)).map(([name, text]) => [name, strFromU8(text)]),
  );
}
