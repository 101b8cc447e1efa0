import type { BrowserContext } from "playwright-core";
import { startPage } from "../page";

/** How long whole copies of the data take, each beside the plain reading or writing of the same. */
export async function timeCopies(browser: BrowserContext) {
  const server = await startPage("test/pages/copies.html");
  const page = await browser.newPage();
  await page.goto(`${server.url}/test/pages/copies.html`);
  await page.waitForFunction(() => "copiesPage" in globalThis);
  const [archive, read] = await page.evaluate(() => copiesPage.timeArchive(500));
  const [merge, alone] = await page.evaluate(() => copiesPage.timeMerge(10_000));
  await page.close();
  await server.stop();
  return [
    { name: "500 pictures packed for a backup", app: archive, bare: read, times: 2 },
    { name: "10,000 books merged into a shelf", app: merge, bare: alone, times: 2 },
  ];
}
