import { expect, test } from "vitest";
import { elementsPage } from "./elements";

const openElement = elementsPage();

test.each(["ltr", "rtl"])("older days come to the strip without moving those in view (%s)", async (dir) => {
  const page = await openElement(`ReadingDayStrip&dir=${dir}`);
  const strip = page.getByRole("radiogroup");
  const chosen = page.getByRole("radio", { checked: true });
  await chosen.waitFor();
  const today = await chosen.getAttribute("aria-label");
  const oldest = page.getByRole("radio").first();

  // Twice to the start within the waiting time: one load.
  for (const rest of [0, 40]) {
    await strip.evaluate((element, left) => {
      const end = element.scrollWidth - element.clientWidth - left;
      element.scrollLeft = getComputedStyle(element).direction === "rtl" ? -end : end;
    }, rest);
    await page.waitForTimeout(100);
  }
  const day = page.getByRole("radio", { name: (await oldest.getAttribute("aria-label"))!, exact: true });
  const before = await day.boundingBox();
  await page.getByText("39 days").waitFor();
  expect(await day.boundingBox()).toEqual(before);

  await day.click();
  expect(await chosen.getAttribute("aria-label")).not.toBe(today);
  const forward = dir === "rtl" ? "ArrowLeft" : "ArrowRight";
  const next = await day.evaluate((cell) => cell.nextElementSibling!.getAttribute("aria-label"));
  await page.keyboard.press(forward);
  await expect.poll(() => chosen.getAttribute("aria-label")).toBe(next);
  await page.keyboard.press(forward);
  await expect
    .poll(() => page.evaluate(() => document.activeElement?.getAttribute("aria-checked")))
    .toBe("true");
  await page.getByText("39 days").waitFor();
  await page.close();
});

test("the rings of the days rise when they first show, and not again after scrolling", async () => {
  const page = await openElement("ReadingDayStrip");
  const isRising = () =>
    document
      .getAnimations()
      .some(({ effect }) => (effect as KeyframeEffect).target?.matches("[data-day] circle"));
  // A narrower strip scrolls to the present day at once, and has them as they are.
  await page.setViewportSize({ width: 600, height: 800 });
  await page.reload({ waitUntil: "commit" });
  await page.waitForFunction(isRising);
  await expect.poll(() => page.evaluate(isRising)).toBe(false);

  await page.getByRole("radiogroup").evaluate((strip) => strip.scrollBy({ left: -100 }));
  // It counts as scrolling for a while.
  await page.waitForTimeout(400);
  expect(await page.evaluate(isRising)).toBe(false);
});

test.each(["ltr", "rtl"])(
  "the carousel moves on to its second card, and turns one card a swipe (%s)",
  async (dir) => {
    const page = await openElement(`HorizontalCarousel&dir=${dir}`);
    await page.getByText("Card 1", { exact: true }).waitFor();
    const card = page.getByRole("button", { name: "Book 1 is in the middle" });
    await expect.poll(async () => (await card.boundingBox())?.x).toBe(32);

    const touch = await page.context().newCDPSession(page);
    const distance = dir === "rtl" ? 250 : -250;
    await touch.send("Input.synthesizeScrollGesture", { x: 195, y: 200, xDistance: distance, speed: 3000 });
    await page.getByText("Card 2", { exact: true }).waitFor();
    await page.getByRole("button", { name: "Back to the first book" }).click();
    await page.getByText("Card 1", { exact: true }).waitFor();
    await page.close();
  },
);

test("a card that is touched while it still moves stays under the finger, and goes on after it", async () => {
  const page = await openElement("HorizontalCarousel");
  const card = page.getByRole("button", { name: "Book 1 is in the middle" });
  const isInTheMiddle = () => expect.poll(async () => (await card.boundingBox())?.x).toBe(32);
  await isInTheMiddle();
  const back = await page.getByRole("button", { name: "Back to the first book" }).elementHandle();
  const moved = await card.evaluate(async (touched, back) => {
    const frame = () => new Promise(requestAnimationFrame);
    const place = () => touched.getBoundingClientRect().x;
    touched.closest("ul")!.scrollLeft = 0;
    await frame();
    const start = place();
    (back as HTMLElement).click();
    while (place() === start) await frame();
    const before = place();
    touched.dispatchEvent(new PointerEvent("pointerdown", { bubbles: true }));
    for (let i = 0; i < 5; i++) await frame();
    const after = place();
    touched.dispatchEvent(new PointerEvent("pointerup", { bubbles: true }));
    return after - before;
  }, back);
  expect(moved).toBe(0);
  await isInTheMiddle();
});
