import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { answerOfOpenLibrary } from "@/search/testing/openLibrary";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { openStorage, startWithStorage } from "./openStorage";
import { barcodeFilm } from "./sample/barcodeFilm";
import { screenOf } from "./screen";

const folder = mkdtempSync(join(tmpdir(), "verolind-film-"));
let library: Server;
let server: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  library = createServer((request, response) => {
    response.setHeader("Content-Type", "application/json");
    response.end(JSON.stringify(answerOfOpenLibrary(`https://openlibrary.org${request.url}`)));
  });
  await new Promise<void>((listening) => library.listen(0, "127.0.0.1", listening));
  const { port } = library.address() as AddressInfo;
  server = await startWithStorage({
    findStore: (link) => {
      const { host, pathname, search } = new URL(link);
      return host === "openlibrary.org" ? new URL(pathname + search, `http://127.0.0.1:${port}`) : undefined;
    },
  });

  const film = join(folder, "book.y4m");
  writeFileSync(film, barcodeFilm("9780141439587"));
  browser = await openBrowser("", [
    "--use-fake-device-for-media-stream",
    `--use-file-for-fake-video-capture=${film}`,
  ]);
  await browser.grantPermissions(["camera"], { origin: server.url });
  page = await browser.newPage();
  await openStorage(page, server);
  await page.evaluate(() => storagePage.skipGuide());
  await page.goto(server.url);
});
afterAll(async () => {
  await browser?.close();
  await server?.stop();
  library.close();
  rmSync(folder, { recursive: true });
});

const { shown, button, field } = screenOf(() => page);

async function addBookBy(way: string): Promise<void> {
  await button(/^A new book/).click();
  await button(way).click();
}

test("a book that no store knows can be typed in, and its number is there already", async () => {
  const head = { "Store-Answer": encodeURIComponent(JSON.stringify({ status: 200, headers: {} })) };
  await page.route("**/api/store", (route) => route.fulfill({ json: { docs: [] }, headers: head }));
  await addBookBy("Scan the barcode");
  await button("Type it in yourself").click();
  await expect.poll(() => field("ISBN").inputValue()).toBe("9780141439587");
  await page.unroute("**/api/store");
  await page.keyboard.press("Escape");
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
});

test("a barcode before the camera leads to its book", async () => {
  await addBookBy("Scan the barcode");
  await expect.poll(() => field("Title").inputValue(), { timeout: 30_000 }).toBe("The Tide House: a novel");
  expect(await field("Total pages").inputValue()).toBe("312");
  await button("Save").click();
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
});

test("a title leads to a book on the shelf, which is marked there; so is one that is found by its ISBN", async () => {
  await openStorage(page, server);
  await page.evaluate(async () => {
    const { BookModel, storage } = storagePage;
    await storage.books.clear({ delta: null });
    const known = { authors: ["Mara Lindqvist"], isbn: "9780141439587" };
    await storage.books.addNew(new BookModel("The Tide House: a novel", known));
  });
  await page.goto(server.url);
  const find = async (text: string) => {
    await shown().getByRole("searchbox").fill(text);
    await page.keyboard.press("Enter");
  };
  const marked = (name: RegExp) => button(name).getByRole("img", { name: "On your shelf" });
  await addBookBy("Find it online");
  await find("tide");
  await button(/^High Tide at the Lighthouse/).click();
  await expect.poll(() => field("Total pages").inputValue()).toBe("188");
  await button("Save").click();
  await marked(/High Tide at the Lighthouse/).waitFor();
  await find("0-14-143958-0");
  await marked(/The Tide House/).waitFor();
});
