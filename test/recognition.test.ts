import { afterAll, expect, test } from "vitest";
import { startApp } from "./app";
import { openBrowser } from "./browser";
import { passGuide } from "./passGuide";

const app = await startApp();
const browser = await openBrowser();
afterAll(async () => {
  await browser.close();
  await app.stop();
});

test("words of a photographed page become a note", async () => {
  const paper = await browser.newPage();
  await paper.setContent(
    `<p style="margin:20px;font:24px/1.6 serif">A lady's imagi-<br>nation is very rapid;<br>it jumps in a moment.</p>`,
  );
  const buffer = await paper.screenshot();
  await paper.close();

  const page = await browser.newPage();
  const top = page.locator(":is([role=main], [role=dialog]):not([inert])").last();
  const tap = (name: string | RegExp) => top.getByRole("button", { name }).first().click();
  await page.goto(app.url);
  await passGuide(page);
  await tap("Add a book");
  await tap("Type it in");
  await top.getByRole("textbox", { name: "Title" }).fill("Pride");
  await top.getByRole("textbox", { name: "Total pages" }).fill("300");
  await tap("Save");
  await page.getByRole("navigation", { name: "Main pages" }).waitFor();
  await tap("Pride");
  await tap("Write a note");
  const [chooser] = await Promise.all([page.waitForEvent("filechooser"), tap("From a photo")]);
  await chooser.setFiles({ name: "page.png", mimeType: "image/png", buffer });
  await tap("Use this part");

  await top.getByText("Tap the first word").waitFor({ timeout: 60_000 });
  await tap("imagi-");
  await tap("rapid;");
  await tap("Tap a hyphen to remove it");
  await tap("Use it");
  await expect.poll(() => top.locator("[contenteditable]").textContent()).toBe("imagination is very rapid;");
});
