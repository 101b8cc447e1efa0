import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { killBrowser, openBrowser } from "./browser";
import { openStorage, startWithStorage } from "./openStorage";
import { screenOf } from "./screen";
import { setHidden } from "./setHidden";

let server: RunningApp;
let browser: BrowserContext;
let folder: string;
let page: Page;

beforeAll(async () => {
  server = await startWithStorage();
});
afterAll(() => server.stop());

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), "verolind-writer-"));
  browser = await openBrowser(folder);
  page = await browser.newPage();
  await openStorage(page, server);
  await page.evaluate(async () => {
    const { BookModel, ReadRecordModel, storage } = storagePage;
    const read = new ReadRecordModel({ nth: 1, status: "READING", start: Date.now() });
    await storage.books.addNew(new BookModel("Emma", { totalPage: 300, reads: [read] }), { key: "b" });
    await storagePage.skipGuide();
  });
});
afterEach(async () => {
  await browser.close();
  rmSync(folder, { recursive: true });
});

/** Opens the app as after the browser was ended, and not closed. */
async function restart(): Promise<void> {
  await killBrowser(browser);
  browser = await openBrowser(folder);
  page = await browser.newPage();
  await page.goto(server.url);
}

const { shown, button, goBack } = screenOf(() => page);
const words = () => page.locator("[contenteditable=true]");

async function addPicture(): Promise<void> {
  const before = await button("Remove the picture").count();
  await button("Add a picture").click();
  const asked = page.waitForEvent("filechooser");
  await button("Choose a picture").click();
  await (await asked).setFiles("public/icon.png");
  await button("Use this part").click();
  await expect.poll(() => button("Remove the picture").count()).toBe(before + 1);
}

/** The stored notes, and which files there are of their pictures and of drafts. */
async function stored() {
  await openStorage(page, server);
  return page.evaluate(async () => {
    const { files, storage } = storagePage;
    const notes = (await storage.notes.find()).map(({ value }) => value);
    const paths = (await files.filesBelow("/documents/verolind_data/images/notes")).map(({ path }) => path);
    return {
      notes: notes.map(({ contentQuill, page, pageEnd, images }) => ({
        contentQuill,
        page,
        pageEnd,
        images,
      })),
      pictures: paths.map((path) => path.replace("/documents/", "")),
      drafts: (await files.filesBelow("/temporary/notes")).length,
    };
  });
}

test("a note with pictures outlives the end of the browser, and is stored once", async () => {
  await page.goto(server.url);
  await button("Write a note").first().click();
  await button("Type it in").click();
  // The keyboard is open.
  await expect.poll(() => words().evaluate((editor) => editor === document.activeElement)).toBe(true);
  await page.keyboard.type("Badly done");
  await addPicture();
  await addPicture();
  await words().press("End");
  await button("Highlight").click();
  await button("Blue highlight").click();
  await page.keyboard.type(", Emma!");
  await page.keyboard.press("Enter");
  await button("Numbered list").click();
  await page.keyboard.type("Box Hill");
  await button("Pages").click();
  await page.getByRole("textbox", { name: "Which page?" }).fill("212");
  await button("Done").click();
  await page.waitForTimeout(1500);

  await restart();
  await page.getByText("Here’s the note you were writing").waitFor();
  expect(await words().innerText()).toContain("Badly done, Emma!");
  await button("Save").click();
  await words().waitFor({ state: "detached" });
  const { notes, pictures, drafts } = await stored();
  const content = [
    { insert: "Badly done" },
    { attributes: { highlight: 0x4d2196f3 }, insert: ", Emma!" },
    { insert: "\nBox Hill" },
    { attributes: { list: "ordered" }, insert: "\n" },
  ];
  expect(notes).toMatchObject([{ page: 212, pageEnd: 212, images: pictures }]);
  expect(JSON.parse(notes[0]!.contentQuill)).toEqual(content);
  expect([pictures.length, drafts]).toEqual([2, 0]);

  await page.goto(server.url);
  await button("Write a note").first().waitFor();
  await page.waitForTimeout(2000);
  expect(await words().count()).toBe(0);
  await findAndDelete("box hi");
  const { notes: left, pictures: files } = await stored();
  expect([left, files]).toEqual([[], []]);
});

/** Finds the note, likes it, comments on it, makes a picture of it and deletes it. */
async function findAndDelete(text: string): Promise<void> {
  await button("Notes").click();
  await button("Search notes").click();
  await shown().getByRole("searchbox").fill(text);
  await shown().getByText("1 note", { exact: true }).waitFor();
  await button("Like").click();
  await button("Add a comment").click();
  await page.getByRole("textbox", { name: "What do you think of it today?" }).fill("Still true");
  await page.keyboard.press("Enter");
  await shown().getByText("Still true").waitFor();
  expect(await button("Like").getAttribute("aria-pressed")).toBe("true");

  await button("Share as a picture").click();
  await button("Save or share").click();
  const [picture] = await Promise.all([page.waitForEvent("download"), button("Save").click()]);
  expect(picture.suggestedFilename()).toMatch(/^verolind_\d+\.png$/);
  await expect.poll(() => page.getByRole("dialog").count()).toBe(0);
  await button("Back").click();

  await button("More").click();
  await button("Delete this note").click();
  const number = await shown()
    .getByText(/^\d{6}$/)
    .textContent();
  await page.getByRole("textbox").last().fill(number!);
  await button("Yes, delete").click();
  await shown().getByText("1 note", { exact: true }).waitFor({ state: "detached" });
  // Its pictures go after it.
  await expect.poll(() => page.getByRole("dialog").count()).toBe(0);
}

test("a slow phone also takes the letters typed right after the tap, and lets the reader turn back at once", async () => {
  const phone = await browser.newCDPSession(page);
  await phone.send("Emulation.setCPUThrottlingRate", { rate: 6 });
  await page.goto(server.url);
  await button("Write a note").first().click();
  await button("Type it in").click();
  await goBack();
  await shown().getByText("Emma").first().waitFor();
  await button("Write a note").first().click();
  await button("Type it in").click();
  await page.keyboard.type("Badly done");
  await expect.poll(() => words().innerText()).toBe("Badly done");
});

test("whoever types without a rest loses only the last words when the browser is ended", async () => {
  await page.goto(server.url);
  await button("Write a note").first().click();
  await button("Type it in").click();
  await words().focus();
  await page.keyboard.type("Badly done. ".repeat(8), { delay: 50 });
  await restart();
  await expect.poll(() => words().innerText()).toContain("Badly done. ".repeat(4));
});

test("a wide window shows notes side by side, and one that is turned still the same ones", async () => {
  await page.evaluate(async () => {
    const { sampleShelf, storage } = storagePage;
    const { books, notes } = sampleShelf({ books: 10, notes: 200 });
    await storage.books.putAll(books, { delta: null });
    await storage.notes.putAll(notes, { delta: null });
    // In December, the app would speak of the year in review.
    await storage.preferences.setInt("rewind_request_ts", Number.MAX_SAFE_INTEGER);
  });
  await page.setViewportSize({ width: 1250, height: 800 });
  await page.goto(server.url);
  await button("Notes").click();
  const cards = shown().getByRole("listitem");
  const countColumns = async () => {
    const boxes = await cards.evaluateAll((items) => items.map((item) => item.getBoundingClientRect().x));
    return new Set(boxes).size;
  };
  await expect.poll(countColumns).toBe(3);
  await page.mouse.move(600, 400);
  await page.mouse.wheel(0, 5000);
  await page.waitForTimeout(500);

  const first = await cards.evaluateAll((items) =>
    items.findIndex((item) => item.getBoundingClientRect().bottom > 0),
  );
  const index = await cards.nth(first).getAttribute("data-index");
  for (const [columns, width, height] of [
    [1, 390, 844],
    [2, 844, 390],
    [1, 390, 844],
    [3, 1250, 800],
  ]) {
    await page.setViewportSize({ width: width!, height: height! });
    await expect.poll(countColumns).toBe(columns);
    const { y, height: high } = (await shown().locator(`[data-index="${index}"]`).boundingBox())!;
    expect([y < height!, y + high > 0]).toEqual([true, true]);
  }
});

test("words that are still being composed are kept when the reader leaves the app", async () => {
  await page.goto(server.url);
  await button("Write a note").first().click();
  await button("Type it in").click();
  await words().focus();
  const keyboard = await browser.newCDPSession(page);
  await keyboard.send("Input.imeSetComposition", { text: "図書館", selectionStart: 3, selectionEnd: 3 });
  await setHidden(page, true);
  await page.waitForTimeout(300);
  await restart();
  await expect.poll(() => words().innerText()).toContain("図書館");
});

/** As word processors and web pages hand things over. */
function paste(html: string, picture?: string): Promise<void> {
  return words().evaluate(
    async (editor, [html, picture]) => {
      const clipboardData = new DataTransfer();
      if (html) clipboardData.setData("text/html", html);
      if (picture) {
        const content = await (await fetch(picture)).blob();
        clipboardData.items.add(new File([content], "image.png", { type: "image/png" }));
      }
      editor.dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true, cancelable: true }));
    },
    [html, picture] as const,
  );
}

test("a long page that is pasted keeps its lists, and a pasted picture comes to the others", async () => {
  await page.goto(server.url);
  await button("Write a note").first().click();
  await button("Type it in").click();
  await words().focus();
  const marker = "<span style='mso-list:Ignore'>·&nbsp;&nbsp;</span>";
  const list = ["Tea", "Rain"].map((text) => `<p style='mso-list:l0 level1 lfo1'>${marker}${text}</p>`);
  const text = "<p>One <span style='font-weight:700'>bold</span></p>".repeat(600);
  await paste(
    `<html xmlns:w="urn:schemas-microsoft-com:office:word"><style>@list l0:level1 {mso-level-number-format:bullet}</style>${list.join("")}${text}</html>`,
  );
  await paste("", "/icon.png");
  await button("Remove the picture").waitFor();
  await button("Save").click();
  await words().waitFor({ state: "detached" });
  const { notes, pictures } = await stored();
  const content = JSON.parse(notes[0]!.contentQuill);
  const item = { attributes: { list: "bullet" }, insert: "\n" };
  const bold = { attributes: { bold: true }, insert: "bold" };
  expect(content.slice(0, 6)).toEqual([
    { insert: "Tea" },
    item,
    { insert: "Rain" },
    item,
    { insert: "One " },
    bold,
  ]);
  expect(content).toHaveLength(4 + 2 * 600 + 1);
  expect([notes[0]!.images, pictures.length]).toEqual([pictures, 1]);
});

test("a long note is shared as a whole, in words of its own size or in smaller ones that fill the width", async () => {
  await page.evaluate(async () => {
    const { SettingsModel, storage } = storagePage;
    await storage.settings.save(Object.assign(SettingsModel.defaults(), { noteShareAutoScale: false }));
    await storage.preferences.setString("temp_note_value", "");
  });
  await page.goto(server.url);
  await button("Write a note").first().click();
  await button("Type it in").click();
  await words().focus();
  await page.keyboard.insertText(`First words ${"and more ".repeat(200)}`);
  await button("Save").click();
  await words().waitFor({ state: "detached" });
  await button("Notes").click();
  await button("Share as a picture").click();
  const settings = button("What the picture shows");
  const card = shown().getByText("First words");
  const top = async () => (await card.boundingBox())!.y;
  const bar = (await settings.boundingBox())!;
  await expect.poll(top).toBeGreaterThan(bar.y + bar.height);

  await settings.click();
  await shown().getByRole("switch", { name: "Make it fit" }).press("Space");
  await page.keyboard.press("Escape");
  await shown().getByText("This text is very small").waitFor();
  const { x, width, height } = (await card.boundingBox())!;
  expect(width).toBeGreaterThan(300);
  expect(x + width / 2).toBeCloseTo(195, 0);
  expect(height).toBeLessThan(500);
});

test("a shared picture is sharp, and white words keep their shadow", async () => {
  await page.evaluate(async () => {
    const { NoteModel, SettingsModel, storage } = storagePage;
    const onPink = { noteBgId: "solid_2", noteShareImageSize: 5 };
    await storage.settings.save(Object.assign(SettingsModel.defaults(), onPink));
    await storage.notes.addNew(new NoteModel({ bid: "b", contentQuill: '[{"insert":"Badly done!\\n"}]' }));
  });
  await page.goto(server.url);
  await button("Notes").click();
  await button("Share as a picture").click();
  await button("Save or share").click();
  const [file] = await Promise.all([page.waitForEvent("download"), button("Save").click()]);
  const { sharpest, darkest } = await page.evaluate(
    async (png) => {
      const file = new Blob([Uint8Array.from(atob(png), (letter) => letter.charCodeAt(0))]);
      const picture = await createImageBitmap(file);
      const { width, height } = picture;
      const canvas = new OffscreenCanvas(width, height).getContext("2d")!;
      canvas.drawImage(picture, 0, 0);
      const { data } = canvas.getImageData(0, 0, width, height);
      let sharpest = 0;
      let darkest = 255;
      for (let red = 4; red < data.length; red += 4) {
        sharpest = Math.max(sharpest, data[red + 1]! - data[red - 3]!);
        darkest = Math.min(darkest, data[red]!);
      }
      return { sharpest, darkest };
    },
    readFileSync(await file.path()).toString("base64"),
  );
  // From pink to white there are 188 steps of green. Of red, pink has 240.
  expect(sharpest).toBeGreaterThan(120);
  expect(darkest).toBeLessThan(225);
});
