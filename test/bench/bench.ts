import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { Page } from "playwright-core";
import { openTestCloud } from "../../server/testing/openTestCloud";
import { AccountCloud } from "../../src/cloud/AccountCloud";
import { ChangeCloud } from "../../src/cloud/ChangeCloud";
import { CloudConnection } from "../../src/cloud/CloudConnection";
import { openBrowser } from "../browser";
import { startPage } from "../page";
import type { Figure } from "./page";
import { scrollToEnd } from "./scrollToEnd";
import { timeCopies } from "./timeCopies";
import { timeLife } from "./timeLife";
import { timeTaps } from "./timeTaps";

/** Measures the speeds that matter, in the real browser and beside the engine alone, and prints them with their targets. */
const folder = mkdtempSync(join(tmpdir(), "verolind-bench-"));
interface Row {
  figure: string;
  app: string;
  "engine alone": string;
  "plain way": string;
  target: string;
  met: string;
}

const ms = (value?: number) => (value === undefined ? "" : `${value.toFixed(value < 100 ? 1 : 0)} ms`);

function row({ name, app, bare, plain }: Figure, target: string, isMet: boolean): Row {
  return {
    figure: name,
    app: ms(app),
    "engine alone": ms(bare),
    "plain way": ms(plain),
    target,
    met: isMet ? "yes" : "NO",
  };
}

function nearEngine(figure: Figure, times: number): Row {
  return row(figure, `at most ${times} times the engine`, figure.app <= times * figure.bare);
}

function farFromPlain(figure: Figure): Row {
  return row(figure, "10 times faster than SQL on the JSON", figure.app * 10 <= figure.plain!);
}

/** Two figures of the same run, so that it holds on any machine. */
function near(figure: string, app: number, other: string, otherTime: number, times: number): Partial<Row> {
  return {
    figure,
    app: ms(app),
    target: `at most ${times} times ${other}: ${ms(otherTime)}`,
    met: app <= times * otherTime ? "yes" : "NO",
  };
}

/** For an eye on it: how fast it should be in milliseconds depends on the machine. */
function beside(figure: string, app: number, wanted: number): Partial<Row> {
  return { figure, app: ms(app), target: `about ${wanted} ms` };
}

function answer(tap: string, app: number): Partial<Row> {
  return {
    figure: `answer to "${tap}" on a phone four times slower`,
    app: ms(app),
    target: "at most 200 ms",
    met: app <= 200 ? "yes" : "NO",
  };
}

async function openPage(): Promise<Page> {
  const page = await browser.newPage();
  await page.goto(`${server.url}/test/bench/page.html`);
  await page.waitForFunction(() => "benchPage" in globalThis);
  return page;
}

/** What the page holds in memory while it shows the first books of its shelf, in megabytes. */
async function memoryOfShelf(): Promise<number> {
  const page = await openPage();
  await page.evaluate(() => benchPage.show());
  const session = await page.context().newCDPSession(page);
  await session.send("HeapProfiler.collectGarbage");
  const { usedSize } = await session.send("Runtime.getHeapUsage");
  await page.close();
  return usedSize / 2 ** 20;
}

/** The list of all books, as a reader opens it for the first time that day and scrolls it to its end. */
async function listRows(): Promise<Partial<Row>[]> {
  const lists = await startPage("test/pages/shelf.html");
  const page = await browser.newPage();
  const open = async () => {
    await page.goto(`${lists.url}/test/pages/shelf.html`);
    await page.waitForFunction(() => "shelfPage" in globalThis);
  };
  await open();
  await page.evaluate(() => shelfPage.fill(10_000));
  const openings = [0, 0, 0].map(() => Number.POSITIVE_INFINITY);
  for (let run = 0; run < 5; run++) {
    await open();
    for (const index of openings.keys()) {
      const time = await page.evaluate(() => shelfPage.timeToCovers());
      openings[index] = Math.min(openings[index]!, time);
      if (index === openings.length - 1) break;
      await page.keyboard.press("Escape");
      await page.locator("li").first().waitFor({ state: "detached" });
    }
  }
  const [first, , third] = openings as [number, number, number];
  const longestFrame = await scrollToEnd(page);
  await page.close();
  await lists.stop();
  return [
    near("first covers of 10,000 books after a tap", first, "the third time", third, 4),
    beside("longest frame while they are scrolled", longestFrame, 50),
  ];
}

/** From the call of the app's address until the main page is there, which the splash makes two seconds at least. */
async function startRow(): Promise<Partial<Row>> {
  const app = await startPage(["index.html", "test/pages/storage.html"]);
  const page = await browser.newPage();
  const timeToStart = async (count: number) => {
    await page.goto(`${app.url}/test/pages/storage.html`);
    await page.waitForFunction(() => "storagePage" in globalThis);
    await page.evaluate(async (wanted) => {
      const { sampleShelf, storage } = storagePage;
      await storage.preferences.setBool("read_how_to_use", true);
      await storage.preferences.setBool("sign_in_request_enabled", false);
      const { books } = sampleShelf({ books: Math.min(wanted, 10_000), notes: 0 });
      for (let copy = 0; copy * 10_000 < wanted; copy++) {
        const copies = books.map((book) => Object.assign(book.copyWith(), { key: `${copy} ${book.key}` }));
        await storage.books.putAll(copies, { delta: null, notify: false });
      }
    }, count);
    // The database works in what was written once nobody asks for anything.
    await page.waitForTimeout(5000);
    let fastest = Number.POSITIVE_INFINITY;
    // The first one also looks over what is new.
    for (let run = 0; run < 4; run++) {
      const start = performance.now();
      await page.goto(app.url);
      await page.getByRole("navigation", { name: "Main pages" }).waitFor();
      if (run > 0) fastest = Math.min(fastest, performance.now() - start);
      // What a start leaves for later would hold up the next one.
      await page.waitForTimeout(3000);
    }
    return fastest;
  };
  const few = await timeToStart(100);
  const many = await timeToStart(50_000);
  await page.close();
  await app.stop();
  return near("start with 50,000 books", many, "with 100", few, 1.2);
}

/** Notes as they are read and written. */
async function noteRows(): Promise<Partial<Row>[]> {
  const notes = await startPage("test/bench/notes.html");
  const page = await browser.newPage();
  await page.goto(`${notes.url}/test/bench/notes.html`);
  await page.waitForFunction(() => "benchNotes" in globalThis);
  const drawn = await page.evaluate(() => benchNotes.drawTexts());
  const { open, type } = await page.evaluate(() => benchNotes.write());
  await page.close();
  await notes.stop();
  return [
    beside("texts of 20 notes drawn", drawn, 40),
    beside("editor with a note of 100,000 characters", open, 250),
    beside("a letter typed into it", type, 16),
  ];
}

/** Changes on their way to the server, on this machine's own network. */
async function uploadRow(): Promise<Partial<Row>> {
  const cloud = await openTestCloud();
  const connection = new CloudConnection(cloud.device());
  await new AccountCloud(connection).signUp("bench@example.org", "correct horse");
  const changes = new ChangeCloud(connection);
  let last = 0;
  const upload = async (count: number) => {
    const start = performance.now();
    await changes.upload(
      Array.from({ length: count }, () => ({ did: "bench", created_at: ++last, data: {} })),
    );
    return performance.now() - start;
  };
  for (let run = 0; run < 20; run++) await upload(1);
  let [alone, together] = [0, 0];
  for (let run = 0; run < 30; run++) {
    alone += (await upload(1)) * 100;
    together += await upload(100);
  }
  await cloud.close();
  return {
    figure: "100 changes sent together",
    app: ms(together / 30),
    "plain way": ms(alone / 30),
    target: "30 times faster than singly",
    met: together * 30 <= alone ? "yes" : "NO",
  };
}

const server = await startPage("test/bench/page.html");
const browser = await openBrowser(folder);
try {
  const writer = await openPage();
  await writer.evaluate(() => benchPage.fill());
  const saveOne = await writer.evaluate(() => benchPage.saveOne());
  const importTable = await writer.evaluate(() => benchPage.importTable());
  const saveAll = await writer.evaluate(() => benchPage.saveAll());
  const applyChanges = await writer.evaluate(() => benchPage.applyChanges());
  await writer.close();

  // A page of its own: one that holds the sample in memory is slower.
  const page = await openPage();
  const bookLists = await page.evaluate(() => benchPage.listBooks());
  const noteLists = await page.evaluate(() => benchPage.listNotes());
  const noteSearch = await page.evaluate(() => benchPage.searchNotes());
  const pages = await page.evaluate(() => benchPage.scroll());
  const { own, matched, firstPage } = await page.evaluate(() => benchPage.search());
  await page.close();

  const largeShelf = await memoryOfShelf();
  const keeper = await openPage();
  await keeper.evaluate(() => benchPage.keepOnly(1000));
  await keeper.close();
  const smallShelf = await memoryOfShelf();

  const lists = [await startRow(), ...(await listRows()), ...(await noteRows())];
  const life = (await timeLife(browser)).map(({ name, app, most }) => beside(name, app, most));
  const taps = [...(await timeTaps(browser))].map(([tap, app]) => answer(tap, app));

  const copies = await timeCopies(browser);

  const mean = (times: number[]) => times.reduce((sum, time) => sum + time, 0) / times.length;
  const [firstPages, lastPages] = [mean(pages.slice(0, 10)), mean(pages.slice(-10))];
  console.table([
    nearEngine(bookLists, 1.5),
    farFromPlain(bookLists),
    nearEngine(noteLists, 1.5),
    farFromPlain(noteLists),
    nearEngine(noteSearch, 1.5),
    {
      figure: "next 100 books, at the end of 10,000",
      app: ms(lastPages),
      target: `as at the beginning: ${ms(firstPages)}`,
      met: lastPages <= 1.3 * firstPages ? "yes" : "NO",
    },
    ...lists,
    ...life,
    ...taps,
    beside("own books that a search for new ones finds", own, 100),
    {
      figure: "40 results matched with 10,000 books",
      app: ms(matched),
      target: `at most twice the first 100 of a list: ${ms(firstPage)}`,
      met: matched <= 2 * firstPage ? "yes" : "NO",
    },
    nearEngine(saveOne, 1.5),
    nearEngine(saveAll, 1.5),
    ...copies.map(({ times, ...figure }) => nearEngine(figure, times)),
    nearEngine(importTable, 2),
    nearEngine(applyChanges, 2),
    await uploadRow(),
    {
      figure: "memory of the page with 10,000 books",
      app: `${largeShelf.toFixed(1)} MB`,
      target: `as with 1,000: ${smallShelf.toFixed(1)} MB`,
      met: largeShelf <= 1.1 * smallShelf ? "yes" : "NO",
    },
  ]);
} finally {
  await browser.close();
  await server.stop();
  rmSync(folder, { recursive: true, force: true });
}
