import type { Page } from "playwright-core";
import type { Options, RunningApp } from "./app";
import { startPage } from "./page";

/** Serves the app, and beside it a page that works on what the app has stored. */
export const startWithStorage = (options?: Omit<Options, "folder">): Promise<RunningApp> =>
  startPage(["index.html", "test/pages/storage.html"], options);

/** Opens that page in the place of the app. */
export async function openStorage(page: Page, { url }: RunningApp): Promise<void> {
  await page.goto(`${url}/test/pages/storage.html`);
  await page.waitForFunction(() => "storagePage" in globalThis);
}
