import type { Page } from "playwright-core";

/** Leads a new reader from the app's first page to its main page. */
export async function passGuide(page: Page): Promise<void> {
  const next = page.getByRole("button", { name: "Next" });
  const start = page.getByRole("button", { name: "Start" });
  await next.or(start).waitFor();
  while (!(await start.isVisible())) {
    await next.click();
    // A tap while the pages still move leads nowhere.
    await page.waitForTimeout(500);
  }
  await start.click();
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
}
