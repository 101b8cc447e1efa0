import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { elementsPage } from "./elements";

const openElement = elementsPage();
let page: Page;

async function show(element: string) {
  page = await openElement(element);
  await page.locator("h2").first().waitFor();
}

/** What the owner of an element holds, as the page shows it. */
const held = async (index = 0) => JSON.parse((await page.locator("[data-held]").nth(index).textContent())!);

test("a switch goes back when its owner refuses, and takes one tap at a time", async () => {
  await show("Switches");
  const refused = page.getByRole("switch", { name: "Refuses after a second" });
  await page.getByText("Refuses after a second").click();
  expect(await refused.isChecked()).toBe(true);
  await refused.press("Space");
  expect(await refused.isChecked()).toBe(true);
  await expect.poll(() => refused.isChecked(), { timeout: 3000 }).toBe(false);

  const accepted = page.getByRole("switch", { name: "Logo" });
  await accepted.press("Space");
  await accepted.press("Space");
  expect(await held(1)).toBe(true);
});

test.each([
  ["12", 12],
  ["۱۲", 12],
  ["٣", 3],
  ["75", 75],
  ["", 0],
])("a duration field that holds “%s” counts as %d", async (typed, minutes) => {
  await show("DurationInput");
  await page.getByLabel("Minutes").first().fill(typed);
  expect(await held()).toMatchObject({ hours: 1, minutes, seconds: 5 });
});

test("a duration field lets nothing in but digits", async () => {
  await show("DurationInput");
  const minutes = page.getByLabel("Minutes").first();
  for (const typed of ["-", "-5", "1,5", "📚", "five"]) await minutes.fill(typed);
  expect(await minutes.inputValue()).toBe("02");
  expect(await held()).toMatchObject({ hours: 1, minutes: 2, seconds: 5 });
});

test("the search box is cleared and left by the buttons beside it, which stay under the finger", async () => {
  await show("SearchField");
  const box = page.getByRole("searchbox").first();
  await box.fill("sea");
  await page.getByRole("button", { name: "Cancel" }).click();
  expect(await held()).toBe("sea");
  expect(await box.evaluate((input) => input === document.activeElement)).toBe(false);

  await page.getByRole("button", { name: "Clear" }).first().click();
  expect(await held()).toBe("");
  expect(await box.evaluate((input) => input === document.activeElement)).toBe(true);

  // The second box tells what was searched for, and then uncovers what was found.
  const other = page.getByRole("searchbox").last();
  await other.fill("salt");
  expect(await held(1)).toBe("sea");
  await other.press("Enter");
  expect(await held(1)).toBe("salt");
  expect(await other.evaluate((input) => input === document.activeElement)).toBe(false);
});

test("the key that ends a composed word does no more, though Safari no longer calls it composing", async () => {
  await show("SearchField");
  const box = page.getByRole("searchbox").last();
  await box.fill("図書館");
  await box.dispatchEvent("keydown", { key: "Enter", keyCode: 229 });
  expect(await held(1)).toBe("sea");
  await box.press("Enter");
  expect(await held(1)).toBe("図書館");
});

test("suggestions fit what is typed, and are taken by finger and by key", async () => {
  await show("AutocompleteField");
  const field = page.getByRole("combobox");
  const suggestions = () => page.getByRole("option").allTextContents();
  await field.fill("ab");
  expect(await suggestions()).toEqual(["Abc", "xab"]);
  await page.getByRole("option", { name: "xab", exact: true }).click();
  expect([await held(), await suggestions()]).toEqual(["xab", []]);

  await field.fill("a");
  await page.keyboard.press("ArrowDown");
  await page.keyboard.press("ArrowDown");
  await page.keyboard.press("Enter");
  expect([await held(), await suggestions()]).toEqual(["ab", []]);
});

test.each(["ltr", "rtl"])("a tap on the stars gives the half that it touches (%s)", async (direction) => {
  await show(`StarRatingSection&dir=${direction}`);
  const stars = (await page.locator("[role=img]").first().boundingBox())!;
  async function rateAt(star: number) {
    const distance = (star / 5) * stars.width;
    const x = direction === "ltr" ? stars.x + distance : stars.x + stars.width - distance;
    await page.mouse.click(x, stars.y + stars.height / 2);
    return held(1);
  }
  expect([await rateAt(0.2), await rateAt(2.7), await rateAt(4.3), await rateAt(-0.2)]).toEqual([
    0.5, 3, 4.5, 0,
  ]);
  await page.getByRole("slider").press("ArrowUp");
  expect(await held(1)).toBe(0.5);
});

test("rows are put into order by their handles and by keys", async () => {
  await show("ReorderableList");
  const order = async () =>
    (await page.locator("li").allInnerTexts()).map((text) => text.split(" ")[0]).join(" ");
  const handle = (row: string) => page.getByRole("button", { name: `Move: ${row}` });
  expect(await order()).toBe("Title A Pages Year");

  const { x, y } = (await handle("Year").boundingBox())!;
  await page.mouse.move(x + 9, y + 9);
  await page.mouse.down();
  await page.mouse.move(x + 9, y - 999, { steps: 5 });
  await page.mouse.move(x + 9, y - 60, { steps: 5 });
  await page.mouse.up();
  await expect.poll(order).toBe("Title A Year Pages");

  await handle("Title").press("ArrowUp");
  await handle("Title").press("ArrowDown");
  await page.keyboard.press("ArrowDown");
  expect(await order()).toBe("A Year Title Pages");
  await page.getByText("Title is now 3 of 4").waitFor({ state: "attached" });
});
