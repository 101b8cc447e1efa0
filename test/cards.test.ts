import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { elementsPage } from "./elements";

const openElement = elementsPage();
let page: Page;

beforeEach(async () => {
  page = await openElement("CardBox, tappable");
});

const answer = () => page.getByText("Last:").textContent();
const button = (name: string) => page.getByRole("button", { name, exact: true });

/** Keeps the finger down for longer than a tap. */
async function hold(text: string) {
  await page.getByText(text).hover({ force: true });
  await page.mouse.down();
  await page.waitForTimeout(600);
  const whileDown = await answer();
  await page.mouse.up();
  return whileDown;
}

test("a card is one button, for finger and keyboard", async () => {
  const card = button("A card to tap and to hold");
  await card.click();
  expect(await answer()).toBe("Last: tap");

  for (const key of ["Enter", " "]) {
    await page.reload();
    await card.press(key);
    expect(await answer()).toBe("Last: tap");
  }
});

test("a card with a button of its own lets both be reached", async () => {
  await page.getByText("A card with a button of its own").click({ force: true });
  expect(await answer()).toBe("Last: open");
  await button("Like").click();
  expect(await answer()).toBe("Last: like");
  await button("Open the book").press("Enter");
  expect(await answer()).toBe("Last: open");
});

test("a long press is no tap, and the next tap counts again", async () => {
  expect(await hold("A card to tap and to hold")).toBe("Last: long press");
  expect(await answer()).toBe("Last: long press");
  await button("A card to tap and to hold").click();
  expect(await answer()).toBe("Last: tap");

  await hold("A card with a button of its own");
  expect(await answer()).toBe("Last: select");
  await button("Open the book").press("Enter");
  expect(await answer()).toBe("Last: open");
  await button("A card to tap and to hold").click({ button: "right" });
  expect(await answer()).toBe("Last: long press");
});
