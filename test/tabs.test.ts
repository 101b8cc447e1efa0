import { expect, onTestFinished, test } from "vitest";
import { startApp } from "./app";
import { openBrowser } from "./browser";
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
