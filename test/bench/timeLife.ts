import type { BrowserContext } from "playwright-core";
import type { ScreenName } from "@/ui/navigation/screens";
import { stayInNovember } from "../browser";
import { startPage } from "../page";

interface LifeFigure {
  name: string;
  app: number;
  /** In milliseconds, too. */
  most: number;
}

/** What comes with the first figures, or the first books, of each page. */
const PAGES: { screen: ScreenName; words: string; most: number }[] = [
  { screen: "streak", words: "Longest streak", most: 100 },
  { screen: "daily_stat", words: "How the day went", most: 100 },
  { screen: "yearly_stat", words: "books / ", most: 100 },
  { screen: "book_calendar", words: 'data-layout="stack"', most: 100 },
  { screen: "tag_stat", words: "#travel", most: 100 },
];

/** How soon the pages of the statistics tell about ten years of reading, and whether the home page bears a new session. */
export async function timeLife(browser: BrowserContext): Promise<LifeFigure[]> {
  const server = await startPage("test/pages/life.html");
  const page = await browser.newPage();
  await stayInNovember(page);
  const open = async () => {
    await page.goto(`${server.url}/test/pages/life.html`);
    await page.waitForFunction(() => "lifePage" in globalThis);
  };
  await open();
  await page.evaluate(() => lifePage.fill());
  await open();
  const figures: LifeFigure[] = [];
  const measure = async (name: string, most: number, run: () => Promise<number>) => {
    let app = Number.POSITIVE_INFINITY;
    for (let turn = 0; turn < 5; turn++) app = Math.min(app, await run());
    figures.push({ name, app, most });
  };
  for (const { screen, words, most } of PAGES) {
    await measure(`first figures of "${screen}" after a tap`, most, () =>
      page.evaluate(([name, text]) => lifePage.timeTo(name, text), [screen, words] as const),
    );
  }
  await measure("first card of a year in review after a tap", 300, () =>
    page.evaluate(() => lifePage.timeToReview()),
  );
  await measure("longest frame of the home page after a session", 50, () =>
    page.evaluate(() => lifePage.frameAfterSession()),
  );
  await page.close();
  await server.stop();
  return figures;
}
