import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";
import { type BrowserContext, chromium, type Page, type Worker } from "playwright-core";

const NAMES = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

/** The machine's own Chromium: the one that the setting CHROMIUM names, else the first on the PATH. */
export function findChromium(): string | undefined {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? "").split(delimiter).filter(Boolean);
  return NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find(canRun);
}

/**
 * What newer browsers have, and Chrome 119 or Safari 16.4 lacks: older phones end with these. What the app uses only where it
 * finds it, such as `createWritable`, isn't here; nor is `checkVisibility`, which Playwright needs itself.
 */
export const TOO_NEW = {
  globalThis: "Float16Array Iterator Temporal URLPattern",
  AbortSignal: "any",
  Array: "fromAsync",
  "ArrayBuffer.prototype": "transfer",
  "Blob.prototype": "bytes",
  "Document.prototype": "startViewTransition",
  "Element.prototype": "getHTML setHTMLUnsafe",
  "HTMLDialogElement.prototype": "requestClose",
  "HTMLElement.prototype": "hidePopover showPopover togglePopover",
  Intl: "DurationFormat",
  "Iterator.prototype": "drop every filter find flatMap forEach map reduce some take toArray",
  Map: "groupBy",
  "Map.prototype": "getOrInsert getOrInsertComputed",
  Object: "groupBy",
  Promise: "try withResolvers",
  "ReadableStream.prototype": "values",
  RegExp: "escape",
  Response: "json",
  "Response.prototype": "bytes",
  "Set.prototype": "difference intersection isDisjointFrom isSubsetOf isSupersetOf symmetricDifference union",
  "StorageManager.prototype": "estimate",
  Uint8Array: "fromBase64 fromHex",
  "Uint8Array.prototype": "toBase64 toHex",
  URL: "canParse parse",
};

/**
 * Opens a headless browser as wide as a phone. Give a folder to come back to the same profile after closing
 * it; without one the profile is gone with the browser.
 */
export async function openBrowser(profileFolder = "", args: string[] = []): Promise<BrowserContext> {
  const executablePath = findChromium();
  if (!executablePath) throw new Error("No Chromium found: install it, or set CHROMIUM to its path.");
  // Other contexts are incognito, where storage behaves otherwise; and readers do have the back/forward cache.
  const context = await chromium.launchPersistentContext(profileFolder, {
    executablePath,
    headless: true,
    args,
    viewport: { width: 390, height: 844 },
    ignoreDefaultArgs: ["--disable-back-forward-cache"],
  });
  // A busy machine takes its time.
  context.setDefaultTimeout(60_000);
  await context.addInitScript(forget, TOO_NEW);
  const forgetInWorker = (worker: Worker) => worker.evaluate(forget, TOO_NEW).catch(() => {});
  context.on("serviceworker", forgetInWorker);
  const watch = (page: Page) => page.on("worker", forgetInWorker);
  context.pages().forEach(watch);
  context.on("page", watch);
  return context;
}

/** Runs in the browser: in a page before anything else, in a worker soon after its start. */
function forget(tooNew: typeof TOO_NEW): void {
  // Backwards, as what belongs to a class goes before the class itself.
  for (const [owner, names] of Object.entries(tooNew).reverse()) {
    // biome-ignore lint/suspicious/noExplicitAny: any object of the browser
    const object = owner.split(".").reduce((outer: any, name) => outer?.[name], globalThis);
    for (const name of object ? names.split(" ") : []) Reflect.deleteProperty(object, name);
  }
  Reflect.deleteProperty(ReadableStream.prototype, Symbol.asyncIterator);
}

/**
 * What it opens takes the present for an evening in November 2026: early in a year, a sample shelf would have little to show of
 * it. Only dates are moved. Playwright's own clock replaces the timers as well, and with them whatever is measured.
 */
export async function stayInNovember(browser: BrowserContext | Page): Promise<void> {
  await browser.addInitScript(
    (shift) => {
      globalThis.Date = new Proxy(Date, {
        construct(date, parts) {
          return Reflect.construct(date, parts.length > 0 ? parts : [date.now() + shift]);
        },
        get(date, name) {
          return name === "now" ? () => date.now() + shift : Reflect.get(date, name);
        },
      });
    },
    new Date(2026, 10, 18, 20).getTime() - Date.now(),
  );
}

/** Ends it as a phone ends an app: all at once, whatever it does. */
export async function killBrowser(context: BrowserContext): Promise<void> {
  const session = await context.browser()!.newBrowserCDPSession();
  const { processInfo } = await session.send("SystemInfo.getProcessInfo");
  const closed = new Promise((resolve) => context.once("close", resolve));
  for (const { id } of processInfo) process.kill(id, "SIGKILL");
  await closed;
}

function canRun(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
