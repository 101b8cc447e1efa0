import type { Page } from "playwright-core";

/** Scrolls the list of a page to its end, as fast as a finger can, and tells the milliseconds of the longest frame. */
export async function scrollToEnd(page: Page): Promise<number> {
  const frames = await page.evaluateHandle(() => shelfPage.watchFrames());
  const session = await page.context().newCDPSession(page);
  const fling = {
    x: 200,
    y: 500,
    gestureSourceType: "mouse" as const,
    yDistance: -60_000,
    speed: 15_000,
  };
  const end = page.locator("li").last();
  while ((await end.evaluate((item) => item.getBoundingClientRect().bottom - innerHeight)) > 0) {
    await session.send("Input.synthesizeScrollGesture", fling);
  }
  return frames.evaluate((times) => Math.max(...times));
}
