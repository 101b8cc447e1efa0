import { expect, onTestFinished, test } from "vitest";
import { startApp } from "./app";
import { openBrowser, stayInNovember } from "./browser";
import { openStorage, startWithStorage } from "./openStorage";
import { passGuide } from "./passGuide";
import { screenOf } from "./screen";

test("a tab keeps its place while another is shown, and goes to its top when it is tapped again", async () => {
  const server = await startApp();
  const browser = await openBrowser();
  onTestFinished(async () => {
    await browser.close();
    await server.stop();
  });
  const page = await browser.newPage();
  await page.goto(server.url);
  await passGuide(page);

  const { button } = screenOf(() => page);
  const heading = () => page.getByRole("heading", { name: "Settings" }).boundingBox();
  await button("You and your settings").click();
  await page.getByRole("heading", { name: "Settings" }).waitFor();
  const atTop = await heading();
  await page.getByText(/^Version/).scrollIntoViewIfNeeded();
  const scrolled = await heading();
  expect(scrolled!.y).toBeLessThan(atTop!.y - 100);

  await button("Home").click();
  await page.getByRole("heading", { name: "Settings" }).waitFor({ state: "hidden" });
  await button("You and your settings").click();
  await page.getByRole("heading", { name: "Settings" }).waitFor();
  expect(await heading()).toEqual(scrolled);
  await button("You and your settings").click();
  await expect.poll(heading).toEqual(atTop);
});

test("a new language is seen at once on tabs that were shown before", async () => {
  const server = await startWithStorage();
  const browser = await openBrowser();
  onTestFinished(async () => {
    await browser.close();
    await server.stop();
  });
  // In December, the app would ask whether to look back at the year.
  await stayInNovember(browser);
  const page = await browser.newPage();
  await openStorage(page, server);
  await page.evaluate(async () => {
    const { BookModel, ReadRecordModel, sampleShelf, skipGuide, storage } = storagePage;
    const now = Date.now();
    const read = new ReadRecordModel({ status: "DONE", start: now, end: now, star: 4 });
    await storage.books.addNew(new BookModel("Emma", { reads: [read] }));
    await storage.notes.putAll(sampleShelf({ books: 1, notes: 1 }).notes, { delta: null });
    await skipGuide();
  });
  await page.goto(server.url);

  const { button, goBack, shown } = screenOf(() => page);
  const tab = (number: number) => page.locator("nav").getByRole("button").nth(number);
  const months = (name: string) => shown().getByRole("img", { name });
  await expect.poll(() => months("Finished books by month").textContent()).toMatch(/^J/);
  await tab(1).click();
  await button("Read once more").waitFor();
  await tab(2).click();
  await shown().getByLabel("4 stars").waitFor();
  await tab(3).click();

  await button(/English$/).click();
  await shown().getByRole("option", { name: "한국어" }).click();
  await shown().getByRole("option", { name: "한국어", selected: true }).waitFor();
  await goBack();
  await button(/한국어$/).waitFor();
  await tab(2).click();
  await shown().getByLabel("별 4개").waitFor();
  await tab(1).click();
  await button("한 번 더 읽었어요").waitFor();
  await tab(0).click();
  await expect.poll(() => months("월별 완독한 책").textContent()).toMatch(/^1/);
});
