import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import type { ElementHandle, Page } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { startApp } from "./app";
import { openBrowser } from "./browser";
import { passGuide } from "./passGuide";
import { screenOf } from "./screen";

/** Answers the app's question for a picture with a photo as phones take them. */
function takePhoto(field: ElementHandle): Promise<void> {
  return (field as ElementHandle<HTMLInputElement>).evaluate(async (input) => {
    const canvas = new OffscreenCanvas(5472, 3648);
    const pen = canvas.getContext("2d")!;
    for (let x = 0; x < canvas.width; x += 40) {
      for (let y = 0; y < canvas.height; y += 40) {
        pen.fillStyle = `hsl(${x * y} 50% 50%)`;
        pen.fillRect(x, y, 40, 40);
      }
    }
    const photo = await canvas.convertToBlob({ type: "image/jpeg" });
    const files = new DataTransfer();
    files.items.add(new File([photo], "photo.jpg", { type: photo.type }));
    input.files = files.files;
    input.dispatchEvent(new Event("change"));
  });
}

/** The covers that are stored: their size in pixels, and in KB. */
const storedCovers = (page: Page) =>
  page.evaluate(async () => {
    let folder = await navigator.storage.getDirectory();
    for (const name of ["documents", "verolind_data", "images", "books"])
      folder = await folder.getDirectoryHandle(name);
    const covers: number[][] = [];
    for await (const file of folder.values()) {
      const content = await (file as FileSystemFileHandle).getFile();
      const { width, height } = await createImageBitmap(content);
      covers.push([width, height, Math.round(content.size / 1024)]);
    }
    return covers;
  });

test("a large photo becomes a small cover; one from the web takes its place, and shows without a network", async () => {
  const app = await startApp();
  const browser = await openBrowser();
  onTestFinished(() => browser.close());
  const page = await browser.newPage();
  await page.goto(app.url);
  await passGuide(page);
  const { button, field } = screenOf(() => page);

  await button(/^A new book/).click();
  await button("Type it in").click();
  await field("Title").fill("Emma");
  await field("Total pages").fill("474");
  const askFor = async (source: string) => {
    await button("Choose a cover").click();
    const asked = page.waitForEvent("filechooser");
    await button(source).click();
    return (await asked).element();
  };
  // A phone opens its camera for any field with this mark, whatever it says.
  expect(await (await askFor("Take a photo")).getAttribute("capture")).toBe("environment");
  const chooser = await askFor("Choose a picture");
  expect(await chooser.getAttribute("capture")).toBeNull();
  await takePhoto(chooser);
  await button("Use this part").click();
  await button("Choose a cover").locator("img").waitFor();
  await button("Save").click();
  await button(/^Emma/).first().click();
  const [[width, height, size]] = (await storedCovers(page)) as [[number, number, number]];
  expect([width, height]).toEqual([683, 1024]);
  expect(size).toBeLessThan(500);

  const poster = await page.evaluate(async () => {
    const canvas = new OffscreenCanvas(4000, 6000);
    canvas.getContext("2d");
    const jpeg = await canvas.convertToBlob({ type: "image/jpeg" });
    return [...new Uint8Array(await jpeg.arrayBuffer())];
  });
  const web = createServer((_, answer) => answer.end(Buffer.from(poster))).listen();
  await button("More").click();
  await button("Edit the book").click();
  await button("Choose a cover").click();
  await button("Use a web address").click();
  await field("Use a web address").fill(`http://localhost:${(web.address() as AddressInfo).port}/cover`);
  await page.keyboard.press("Enter");
  await button("Choose a cover").locator("img").waitFor();
  await button("Save").click();
  await expect.poll(() => storedCovers(page)).toEqual([]);

  await page.evaluate(() => navigator.serviceWorker.ready.then(() => true));
  web.close();
  await app.stop();
  await page.reload();
  const cover = button(/^Emma/).locator("img");
  const heightOf = (img: HTMLImageElement) => img.naturalHeight;
  expect(await cover.evaluate(heightOf)).toBe(1024);

  // As an iPhone forgets them while the app rests.
  await page.evaluate(() => {
    for (const { src } of document.images) URL.revokeObjectURL(src);
  });
  await cover.click();
  await button("More").click();
  await button("Edit the book").click();
  expect(await button("Choose a cover").locator("img").evaluate(heightOf)).toBe(1024);
});
