import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll } from "vitest";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { startPage } from "./page";

/** For the tests of a file: gives what opens the developers' page with one of the shared elements. */
export function elementsPage(): (element: string) => Promise<Page> {
  let server: RunningApp;
  let browser: BrowserContext;
  let page: Page | undefined;

  beforeAll(async () => {
    server = await startPage("elements.html");
    browser = await openBrowser();
  });
  afterEach(() => page?.close());
  afterAll(async () => {
    await browser.close();
    await server.stop();
  });

  return async (element) => {
    page = await browser.newPage();
    await page.goto(`${server.url}/elements.html?show=${element}`);
    return page;
  };
}
