import type { BrowserContext, Page } from "playwright-core";
import { stayInNovember } from "../browser";
import { openStorage, startWithStorage } from "../openStorage";

/** What readers do most, by the words on what they tap. Each list begins in an app that was just opened. */
const TAPS = [
  ["Notes", "Finished books", "You and your settings", "Home"],
  ["Reading the Harbour", "Back"],
  ["Log a reading session", "Choose a date"],
  ["Log a reading session", "You’re now at"],
  ["Write a note", "Type it in"],
];

/**
 * The milliseconds from each tap to the next picture, on a phone four times slower than this machine. Each is the first of its
 * kind since the app was opened: later ones are faster, but readers often come for one thing.
 */
export async function timeTaps(browser: BrowserContext): Promise<Map<string, number>> {
  const server = await startWithStorage();
  const page = await browser.newPage();
  await stayInNovember(page);
  await openStorage(page, server);
  await page.evaluate(async () => {
    const { files, paintCovers, readingLife, skipGuide, storage } = storagePage;
    // With this seed, what is being read has pages: one chooses among them all where one is.
    const { books, notes } = readingLife({ books: 300, notes: 300, years: 5, sittings: 1.3, seed: 13 });
    books.find(({ value }) => value.statusList.includes("READING"))!.value.title = "Reading the Harbour";
    await paintCovers(books, files);
    await storage.books.putAll(books, { delta: null });
    await storage.notes.putAll(notes, { delta: null });
    await skipGuide();
  });

  const session = await page.context().newCDPSession(page);
  const slowDown = (rate: number) => session.send("Emulation.setCPUThrottlingRate", { rate });
  const times = new Map<string, number>();
  for (let turn = 0; turn < 3; turn++) {
    for (const names of TAPS) {
      await slowDown(1);
      await page.goto(server.url);
      await page.getByRole("navigation", { name: "Main pages" }).waitFor();
      // The app has loaded its pages by then. Before that, a tap is answered by an empty one.
      await page.waitForTimeout(5000);
      await slowDown(4);
      for (const name of names) {
        const time = await timeTap(page, name);
        times.set(name, Math.min(time, times.get(name) ?? Number.POSITIVE_INFINITY));
      }
    }
  }
  await page.close();
  await server.stop();
  return times;
}

async function timeTap(page: Page, name: string): Promise<number> {
  const times = await page.evaluateHandle(() => {
    const told: number[] = [];
    new PerformanceObserver((list) => {
      for (const { duration, interactionId } of list.getEntries() as PerformanceEventTiming[])
        if (interactionId) told.push(duration);
    }).observe({ type: "event", durationThreshold: 16 } as PerformanceObserverInit);
    return told;
  });
  // Not by its role: for that, the browser would work out how all of the hidden tabs look, and do so again for the tap.
  await page.locator(`:is([aria-label="${name}"], [title="${name}"], :text-is("${name}"))`).first().click();
  await page.waitForFunction((told) => told.length > 0, times);
  // The page arrives, and what it shows.
  await page.waitForTimeout(1500);
  return times.evaluate((told) => Math.max(...told));
}
