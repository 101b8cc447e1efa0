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

/** Of all shelves in all their orders, the farthest from the engine alone and the nearest to the plain way. */
function shelfRows(figures: Figure[]): Row[] {
  const [farthest] = figures.toSorted((a, b) => b.app / b.bare - a.app / a.bare);
  const [slowest] = figures.toSorted((a, b) => b.app - a.app);
  const named = (figure: Figure) => ({
    ...figure,
    name: `first 100 of ${figures.length} lists: ${figure.name}`,
  });
  return [nearEngine(named(farthest!), 2), farFromPlain(named(slowest!))];
}

function nearEngine(figure: Figure, times: number): Row {
  return row(figure, `at most ${times} times the engine`, figure.app <= times * figure.bare);
}

function farFromPlain(figure: Figure): Row {
  return row(figure, "30 times faster than plain", figure.app * 30 <= figure.plain!);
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
  let covers = Number.POSITIVE_INFINITY;
  for (let run = 0; run < 5; run++) {
    await open();
    covers = Math.min(covers, await page.evaluate(() => shelfPage.timeToCovers()));
  }
  const longestFrame = await scrollToEnd(page);
  await page.close();
  await lists.stop();
  return [
    atMost("first covers of 10,000 books after a tap", covers, 100),
    atMost("longest frame while they are scrolled", longestFrame, 50),
  ];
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
    atMost("texts of 20 notes drawn", drawn, 40),
    atMost("editor with a note of 100,000 characters", open, 250),
    atMost("a letter typed into it", type, 16),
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

function atMost(figure: string, app: number, most: number): Partial<Row> {
  return { figure, app: ms(app), target: `at most ${most} ms`, met: app <= most ? "yes" : "NO" };
}

const server = await startPage("test/bench/page.html");
const browser = await openBrowser(folder);
try {
  const writer = await openPage();
  await writer.evaluate(() => benchPage.fill());
  const saveOne = await writer.evaluate(() => benchPage.saveOne());
  const importTable = await writer.evaluate(() => benchPage.importTable());
  const saveAll = await writer.evaluate(() => benchPage.saveAll());
  const { applied, saved } = await writer.evaluate(() => benchPage.applyChanges());
  await writer.close();

  // A page of its own: one that holds the sample in memory is slower.
  const page = await openPage();
  const bookLists = await page.evaluate(() => benchPage.listBooks());
  const noteLists = await page.evaluate(() => benchPage.listNotes());
  const pages = await page.evaluate(() => benchPage.scroll());
  const { own, matched, firstPage } = await page.evaluate(() => benchPage.search());
  await page.close();

  const largeShelf = await memoryOfShelf();
  const keeper = await openPage();
  await keeper.evaluate(() => benchPage.keepOnly(1000));
  await keeper.close();
  const smallShelf = await memoryOfShelf();

  const lists = [...(await listRows()), ...(await noteRows())];
  const life = (await timeLife(browser)).map(({ name, app, most }) => atMost(name, app, most));

  const copies = await timeCopies(browser);

  const mean = (times: number[]) => times.reduce((sum, time) => sum + time, 0) / times.length;
  const [firstPages, lastPages] = [mean(pages.slice(0, 10)), mean(pages.slice(-10))];
  const [newestNotes, likedNotes, searchedNotes] = noteLists;
  console.table([
    ...shelfRows(bookLists),
    farFromPlain(newestNotes!),
    farFromPlain(likedNotes!),
    nearEngine(searchedNotes!, 2),
    {
      figure: "next 100 books, at the end of 10,000",
      app: ms(lastPages),
      target: `as at the beginning: ${ms(firstPages)}`,
      met: lastPages <= 1.3 * firstPages ? "yes" : "NO",
    },
    ...lists,
    ...life,
    atMost("own books that a search for new ones finds", own, 100),
    {
      figure: "40 results matched with 10,000 books",
      app: ms(matched),
      target: `at most twice the first 100 of a list: ${ms(firstPage)}`,
      met: matched <= 2 * firstPage ? "yes" : "NO",
    },
    nearEngine(saveOne, 1.5),
    nearEngine(saveAll, 1.5),
    ...copies.map(({ times, ...figure }) => nearEngine(figure, times)),
    row(importTable, "at most 1.5 times its books in one batch", importTable.app <= 1.5 * importTable.bare),
    {
      figure: "10,000 books changed by another device",
      app: ms(applied),
      target: `at most 4 times a batch of them: ${ms(saved)}`,
      met: applied <= 4 * saved ? "yes" : "NO",
    },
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
