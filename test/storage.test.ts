import type { BrowserContext } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { openStorage } from "./openStorage";
import { startPage } from "./page";

let server: RunningApp;
let browser: BrowserContext;

beforeAll(async () => {
  server = await startPage("test/pages/storage.html");
  browser = await openBrowser();
});
afterAll(async () => {
  await browser?.close();
  await server?.stop();
});

test("books that were saved are there, in order and with their changes, when the page is opened again", async () => {
  const page = await browser.newPage();
  await openStorage(page, server);
  await page.evaluate(async () => {
    const { BookModel, useCases } = storagePage;
    for (const title of ["Persuasion", "Emma", "한여름"]) {
      await useCases.addBook.call(new BookModel(title, { authors: ["Jane Ann Smith"] }), { key: title });
    }
    await useCases.updateBook.change("Emma", (book) => Object.assign(book, { wishlist: true }));
  });

  await page.reload();
  await page.waitForFunction(() => "storagePage" in globalThis);
  const found = await page.evaluate(async () => {
    const { bookSortOfKey, storage, useCases } = storagePage;
    const sort = bookSortOfKey("titleASC");
    const [first] = await useCases.getBooks.call({ sort, limit: 1 });
    const next = await useCases.getBooks.call({ sort, after: first, query: "smith" });
    return {
      titles: [first!, ...next].map(({ value }) => value.title),
      wished: await useCases.countBooks.call({ wishlistMode: "wishlistOnly" }),
      changes: (await storage.deltas.uploadingDeltas()).map(
        ({ method, modelKey }) => `${method} ${modelKey}`,
      ),
    };
  });
  expect(found).toEqual({
    titles: ["Emma", "Persuasion", "한여름"],
    wished: 1,
    changes: ["add Persuasion", "add Emma", "add 한여름", "update Emma"],
  });
});
