import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";
import { type BrowserContext, chromium, type Page } from "playwright-core";

const NAMES = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

/** The machine's own Chromium: the one that the setting CHROMIUM names, else the first on the PATH. */
export function findChromium(): string | undefined {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? "").split(delimiter).filter(Boolean);
  return NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find(canRun);
}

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
  return context;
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
