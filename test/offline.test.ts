import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { BrowserContext, Page } from "playwright-core";
import { afterEach, beforeEach, expect, test } from "vitest";
import { compressFiles } from "../scripts/offlineBuild";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { passGuide } from "./passGuide";
import { tap } from "./screen";

let folder: string;
let app: RunningApp;
let browser: BrowserContext;

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), "verolind-offline-"));
  app = await startApp({ folder: buildVersion(1) });
  browser = await openBrowser(join(folder, "profile"));
});

afterEach(async () => {
  await browser.close();
  await app.stop();
  rmSync(folder, { recursive: true, force: true });
});

/** The built app with a title and a lazily loaded file of its own. */
function buildVersion(version: number): string {
  const build = join(folder, `version-${version}`);
  // The fonts of notes are many, and no part of a version.
  cpSync("dist", build, { recursive: true, filter: (path) => !path.endsWith("later") });
  mkdirSync(join(build, "assets/later"));
  for (const name of ["used", "unused"]) writeFileSync(join(build, `assets/later/${name}.woff2`), name);
  const index = join(build, "index.html");
  writeFileSync(
    index,
    readFileSync(index, "utf8").replace(/<title>.*<\/title>/, `<title>${version}</title>`),
  );
  writeFileSync(join(build, `assets/only-in-${version}.js`), "");
  compressFiles(build);
  return build;
}

async function openApp(): Promise<Page> {
  const page = await browser.newPage();
  await page.goto(app.url);
  return page;
}

const isKept = (page: Page) => page.evaluate(() => navigator.serviceWorker.ready.then(() => true));

const canLoad = (page: Page, address: string) =>
  page.evaluate(
    (address) =>
      fetch(address, { cache: "no-store" }).then(
        (answer) => answer.ok,
        () => false,
      ),
    address,
  );

test("after one visit the app opens without its server, also when the browser was closed", async () => {
  const visit = await openApp();
  await isKept(visit);
  await visit.reload();
  expect(await canLoad(visit, "/assets/later/used.woff2")).toBe(true);
  await app.stop();
  await browser.close();
  browser = await openBrowser(join(folder, "profile"));

  const complaints: string[] = [];
  browser.on("console", (message) => message.type() === "error" && complaints.push(message.text()));
  const page = await openApp();
  await page.waitForFunction(() => document.querySelector("#root")?.childNodes.length);
  expect(await canLoad(page, "/res/langs/en.json")).toBe(true);
  expect(complaints).toEqual([]);
  // Large files are kept when they are first used.
  expect(await canLoad(page, "/assets/later/used.woff2")).toBe(true);
  expect(await canLoad(page, "/assets/later/unused.woff2")).toBe(false);
});

test("a page that the server no longer has is loaded with the new version, at the reader's next try", async () => {
  // On a first visit, before the app is kept on the device.
  await browser.route(/service-worker|BookCalendarPage-|SyncStateOverlay-/, (route) => route.abort());
  const page = await openApp();
  const extra = page.waitForEvent("requestfailed", (request) => request.url().includes("SyncStateOverlay"));
  await passGuide(page);
  // The main page can do without it.
  await extra;
  await tap(page, "Book calendar");
  await tap(page, "Try again");
  await page.waitForTimeout(500);
  expect(await page.title()).toBe("1");

  await app.stop();
  const newer = buildVersion(2);
  const [, entry] = /src="(.*?)"/.exec(readFileSync(join(newer, "index.html"), "utf8").split("module")[1]!)!;
  cpSync(join(newer, entry!), join(newer, "assets/newer.js"));
  const index = join(newer, "index.html");
  writeFileSync(index, readFileSync(index, "utf8").replace(entry!, "/assets/newer.js"));
  compressFiles(newer);
  app = await startApp({ folder: newer, port: Number(new URL(app.url).port) });
  await tap(page, "Try again");
  await expect.poll(() => page.title()).toBe("2");
});

test("a new version waits until the app is started anew", async () => {
  const page = await openApp();
  await isKept(page);
  await app.stop();
  app = await startApp({ folder: buildVersion(2), port: Number(new URL(app.url).port) });

  await page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready;
    await registration.update();
    while (!registration.waiting) await new Promise((wait) => setTimeout(wait, 20));
  });
  expect(await canLoad(page, "/assets/only-in-1.js")).toBe(true);
  const second = await openApp();
  expect(await second.title()).toBe("1");
  await second.reload();
  expect(await second.title()).toBe("1");
  await second.close();

  await page.close();
  // The page's worker ends a moment after it.
  await new Promise((wait) => setTimeout(wait, 1000));
  const next = await openApp();
  expect(await next.title()).toBe("2");
  expect(await canLoad(next, "/assets/only-in-1.js")).toBe(false);
});
