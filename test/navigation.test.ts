import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { elementsPage } from "./elements";
import { screenOf } from "./screen";

const openElement = elementsPage();
let page: Page;

beforeEach(async () => {
  page = await openElement("Navigator");
  await seeTitle("Shelf");
});

const { shown, button, tap, goBack } = screenOf(() => page);
const seeTitle = (title: string) => expect.poll(() => shown().locator("h1").textContent()).toBe(title);

/** Opens it once more, from a blank page: not every browser goes back to the one that a tab begins with. */
async function openAgain(): Promise<void> {
  const address = await page.evaluate(() => location.href);
  await page.goto("about:blank");
  await page.goto(address);
  await seeTitle("Shelf");
}

test("a page gives its result to the page below, which is as it was left", async () => {
  const book = button("Book 25");
  await book.scrollIntoViewIfNeeded();
  const scrolled = () =>
    book.evaluate((button) => {
      let list = button.parentElement!;
      while (list.scrollTop === 0 && list.parentElement) list = list.parentElement;
      return list.scrollTop;
    });
  const before = await scrolled();
  await book.press("Enter");
  await tap("Next book");
  await seeTitle("Book 26");
  await goBack();
  await tap("Choose this one");
  await seeTitle("Shelf");
  expect(await shown().getByText("Last answer").textContent()).toBe("Last answer: book 25");
  expect(await scrolled()).toBe(before);
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe("Book 25");
});

test("a picture that flies from page to page is there on both, also when the reader turns back at once", async () => {
  const isSeen = () =>
    expect
      .poll(() =>
        shown()
          .locator("img")
          .evaluate((image) => getComputedStyle(image).visibility),
      )
      .toBe("visible");
  const pictures = () => expect.poll(() => page.locator("[role=main] img").count());
  await button("Book 2").click();
  await seeTitle("Book 2");
  await isSeen();
  await pictures().toBe(2);
  await goBack();
  await seeTitle("Shelf");
  await isSeen();

  await button("Book 2").click();
  await goBack();
  await seeTitle("Shelf");
  await pictures().toBe(1);
  await isSeen();
});

test("hasty taps and keys do one thing each", async () => {
  await button("Book 3").dblclick();
  await seeTitle("Book 3");
  await tap("Next book");
  await goBack();
  await seeTitle("Book 3");
  await tap("Next book");
  await seeTitle("Book 4");
  await button("Back").dblclick();
  await seeTitle("Book 3");
  await tap("Next book");
  await tap("Next book");
  await goBack();
  await goBack();
  await seeTitle("Book 3");
});

test("without movement, too, the second of two quick taps stays with the page that was left", async () => {
  await page.emulateMedia({ reducedMotion: "reduce" });
  await button("Book 3").click();
  await seeTitle("Book 3");
  await tap("Next book");
  await seeTitle("Book 4");
  await button("Back").dblclick();
  await page.waitForTimeout(500);
  await seeTitle("Book 3");
  await page.emulateMedia({ reducedMotion: null });
});

test("a page can ask before it is left, by key, gesture or button", async () => {
  await tap("Book 3");
  await tap("Write a note");
  await tap("Template");
  await goBack();
  await page.getByRole("menu").waitFor({ state: "detached" });
  await seeTitle("Note");
  await shown().getByLabel("Text").fill("A good start");
  for (const leave of [goBack, () => page.keyboard.press("Escape"), () => tap("Back")]) {
    await leave();
    await shown().getByText("Leave without saving?").waitFor();
    await page.keyboard.press("Escape");
    await seeTitle("Note");
  }
  await goBack();
  await tap("Leave");
  await seeTitle("Book 3");
  await goBack();
  await seeTitle("Shelf");
});

test("work that fails gives the screen back and says so", async () => {
  await tap("Book 3");
  await tap("Work that fails");
  await goBack();
  await shown().getByText("Something went wrong").waitFor();
  await tap("OK");
  await seeTitle("Book 3");
});

test("after a reload the app starts anew; only a second press in time leaves it", async () => {
  await openAgain();
  await tap("Book 3");
  await tap("Next book");
  await seeTitle("Book 4");
  // No reader reloads before the browser itself has noted the step.
  await page.waitForTimeout(500);
  await page.reload();
  await seeTitle("Shelf");
  const hint = page.getByText("Press again");
  for (const _ of ["each", "time"]) {
    await goBack();
    await hint.waitFor();
    await hint.waitFor({ state: "detached" });
    await seeTitle("Shelf");
  }
  await goBack();
  await hint.waitFor();
  await goBack();
  await page.waitForURL("about:blank");
});

test("back asks before it leaves the app, also in a browser that passes over all that was not touched", async () => {
  await openAgain();
  await page.evaluate(() => {
    const here = () => navigation.currentEntry!.index;
    const touched = [-1];
    addEventListener("click", () => touched.push(here()), true);
    Object.assign(globalThis, {
      pressBack: () => history.go(Math.max(...touched.filter((each) => each < here())) - here()),
    });
  });
  const pressBack = () => page.evaluate("pressBack()");
  await tap("Book 3");
  await seeTitle("Book 3");
  await pressBack();
  await seeTitle("Shelf");
  await pressBack();
  await page.getByText("Press again").waitFor();
  await seeTitle("Shelf");
  await pressBack();
  await page.waitForURL("about:blank");
});
