import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { elementsPage } from "./elements";

const openElement = elementsPage();
let page: Page;

async function show(query: string): Promise<void> {
  page = await openElement(query);
}

test.each([
  ["ltr", ["January, 3 books", "July, 12 books", "August, 4 books"]],
  ["rtl", ["December, 5 books", "June, 9 books", "May, 6 books"]],
])("a finger and the arrow keys choose a bar, %s", async (direction, chosen) => {
  await show(`BarChart, chosen&dir=${direction}`);
  const chart = page.getByRole("slider");
  const { x, y, width } = (await chart.boundingBox())!;
  const found: (string | null)[] = [];
  const readOut = async () => found.push(await chart.getAttribute("aria-valuetext"));

  await page.mouse.click(x + width * 0.08, y + 100);
  await readOut();
  await page.mouse.move(x + width * 0.2, y + 100);
  await page.mouse.down();
  await page.mouse.move(x + width * 0.55, y + 100, { steps: 4 });
  await page.mouse.up();
  await readOut();
  await chart.press("ArrowRight");
  await readOut();
  expect(found).toEqual(chosen);
});

test.each([
  ["light", "rgb(130, 130, 130)"],
  ["dark", "rgb(108, 108, 108)"],
])("in the built app, colours that the style sheet has for the %s theme are there", async (theme, color) => {
  await show(`BarChart, a tall&theme=${theme}`);
  const bar = page.getByRole("img").locator("[data-chosen=false]").first();
  expect(await bar.evaluate((fill) => getComputedStyle(fill).backgroundColor)).toBe(color);
});

test("of 10,000 rows few exist, and going back through rows never seen moves nothing by itself", async () => {
  await show("MasonryGridLayout");
  await page.locator("[data-index]").first().waitFor();
  const { leaps, rows } = await page.evaluate(async () => {
    const list = document.querySelector("[data-testid=scroller]")!;
    const frame = () => new Promise(requestAnimationFrame);
    const topOf = (row: Element) => row.getBoundingClientRect().top;
    const leaps: number[] = [];
    list.scrollTop = 300_000;
    for (let i = 0; i < 5; i++) await frame();
    for (let i = 0; i < 60; i++) {
      const row = [...document.querySelectorAll("[data-index]")].find((each) => topOf(each) > topOf(list))!;
      const before = topOf(row);
      list.scrollTop -= 70;
      await frame();
      await frame();
      const leap = topOf(row) - before - 70;
      if (Math.abs(leap) > 1) leaps.push(leap);
    }
    return { leaps, rows: document.querySelectorAll("[data-index]").length };
  });
  expect(leaps).toEqual([]);
  expect(rows).toBeLessThan(40);
});

test("the rows in sight stay where they are when one comes above them, and when the columns change", async () => {
  await show("MasonryGridLayout");
  await page.locator("[data-index]").first().waitFor();
  const list = page.getByTestId("scroller");
  await list.evaluate((scroller) => {
    scroller.scrollTop = 50_000;
  });
  await page.waitForTimeout(300);
  const { text, top } = await list.evaluate((scroller) => {
    const edge = scroller.getBoundingClientRect().top;
    const rows = [...scroller.querySelectorAll("li")].map((row) => ({
      text: /^Book \d+/.exec(row.querySelector("button")!.textContent!)![0],
      top: row.getBoundingClientRect().top,
      bottom: row.getBoundingClientRect().bottom,
    }));
    return rows.find(({ bottom }) => bottom > edge)!;
  });
  const row = page.getByRole("listitem").filter({ has: page.getByText(text, { exact: true }) });
  for (const change of ["Another row at the top", "Another column", "Another column"]) {
    // A tap would bring the button into view.
    await page.getByText(change).evaluate((button: HTMLElement) => button.click());
    await page.waitForTimeout(300);
    expect((await row.boundingBox())!.y).toBeCloseTo(top, 0);
  }
});

test("a list that was seen before begins with its first row, also below something that has opened", async () => {
  await show("LongList");
  await page.locator("li").nth(3).waitFor();
  const gap = await page.getByTestId("books").evaluate(async (scroller) => {
    const scrollTo = async (top: number) => {
      scroller.scrollTop = top;
      await new Promise((rested) => setTimeout(rested, 300));
    };
    for (const top of [600, 1200, 1800, 0]) await scrollTo(top);
    const opened = document.createElement("p");
    opened.style.height = "1000px";
    scroller.prepend(opened);
    await scrollTo(1000);
    return scroller.querySelector("li")!.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
  });
  expect(gap).toBeCloseTo(0, 0);
});

test("a part of a picture becomes a small JPEG file, and what is no picture is refused", async () => {
  await show("ImageCropperPage");
  await page.getByText("Any shape").click();
  await page.getByRole("button", { name: "2:3" }).click();
  await page.getByRole("button", { name: "Use this part" }).click();
  const size = await page.getByAltText("image/jpeg").evaluate(async (image: HTMLImageElement) => {
    await image.decode();
    return [image.naturalWidth, image.naturalHeight];
  });
  expect(size).toEqual([400, 600]);

  await page.getByText("A broken file").click();
  await page.getByText("This picture can’t be opened").waitFor();
});

test("a picture is enlarged by two taps, and put away by one or by pulling it far enough", async () => {
  await show("showPictureViewer");
  const picture = page.getByAltText("A cover");
  const look = async () => {
    await page.getByText("Look at a picture").click();
    await picture.waitFor();
  };
  const pull = async (distance: number) => {
    await page.mouse.move(200, 300);
    await page.mouse.down();
    await page.mouse.move(200, 300 + distance, { steps: 8 });
    await page.waitForTimeout(150);
    await page.mouse.up();
  };
  const isAtRest = () => picture.evaluate((image) => image.getBoundingClientRect().top < 1);

  await look();
  await pull(80);
  await expect.poll(isAtRest).toBe(true);
  await pull(120);
  await picture.waitFor({ state: "detached" });

  await look();
  const width = (await picture.boundingBox())!.width;
  await picture.dblclick();
  await expect.poll(async () => (await picture.boundingBox())!.width).toBe(2 * width);
  await picture.click();
  await picture.waitFor({ state: "detached" });
});

test("a heading is as large as it may be while it fits", async () => {
  await show("SettingsSection");
  await page.locator("h1").first().waitFor();
  const sizes = await page.locator("h1").evaluateAll((headings) =>
    headings.map((heading) => {
      const size = (element: Element) => Number.parseFloat(getComputedStyle(element).fontSize);
      return size(heading.querySelector("span > span")!) / size(heading);
    }),
  );
  expect(sizes[0]).toBe(1);
  expect(sizes[1]).toBeLessThan(1);
});
