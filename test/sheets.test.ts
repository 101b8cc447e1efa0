import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { elementsPage } from "./elements";

const openElement = elementsPage();
let page: Page;

beforeEach(async () => {
  page = await openElement("Sheets");
});

const dialog = () => page.getByRole("dialog").last();
const title = (text: string) => dialog().getByText(text, { exact: true });

/** Opens a sheet of the page, and waits until it rests. */
async function open(name: string, heading: string) {
  await page.getByRole("button", { name, exact: true }).click();
  await title(heading).waitFor();
  await rest();
}

const rest = () =>
  page.waitForFunction(() => document.getAnimations().every((each) => each.playState === "finished"));

/** What the call answered once its sheet is gone; "nothing" when the reader closed it. */
async function answer(heading: string) {
  await title(heading).waitFor({ state: "detached" });
  return page.locator("output").textContent();
}

/** Pulls with a finger from the middle of an element, and rests before letting go. */
async function pull(text: string, distance: number, stepTime = 16) {
  const box = (await title(text).boundingBox())!;
  const x = box.x + box.width / 2;
  const y = box.y + box.height / 2;
  const phone = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", down = 0) =>
    phone.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: type === "touchEnd" ? [] : [{ x, y: y + down }],
    });
  await touch("touchStart");
  for (let step = 1; step <= 8; step++) {
    await touch("touchMove", (distance * step) / 8);
    await page.waitForTimeout(stepTime);
  }
  await page.waitForTimeout(150);
  await touch("touchEnd");
}

test("a sheet follows the finger, comes back after a short way and closes after a long one", async () => {
  const heading = "What would you like to do?";
  await open("Choose a task", heading);
  const place = await title(heading).boundingBox();
  await pull(heading, 60);
  await expect.poll(() => title(heading).boundingBox()).toEqual(place);
  await pull(heading, 180);
  expect(await answer(heading)).toBe("nothing");
});

test("a finger on a scrolled list or on a wheel moves these, not the sheet", async () => {
  await open("Choose a shelf", "Shelf");
  await pull("Shelf 20", 250);
  await expect.poll(() => title("Shelf 12").isVisible()).toBe(true);
  await title("Shelf 12").click();
  expect(await answer("Shelf 12")).toBe("11");

  await open("Turn a wheel", "How do you read it?");
  await pull("Audiobook", 80);
  await expect.poll(() => dialog().locator("[aria-selected]").textContent()).toBe("Paper book");
  await dialog().getByRole("button", { name: "Done" }).click();
  expect(await answer("How do you read it?")).toBe("0");
});

/** What stands right in the middle of each wheel, once all of its rows are there. */
async function chosen(rows: number): Promise<string[]> {
  await expect.poll(() => dialog().locator("[role=option]").count()).toBe(rows);
  await page.waitForTimeout(300);
  return dialog()
    .getByRole("listbox")
    .evaluateAll((wheels) =>
      wheels.map((wheel) => {
        const { top, height } = wheel.getBoundingClientRect();
        const isInTheMiddle = (row: Element) =>
          Math.abs(row.getBoundingClientRect().top - top - 0.4 * height) <= 1;
        return [...wheel.children].find(isInTheMiddle)?.textContent ?? "";
      }),
    );
}

const evening = JSON.stringify(new Date(2026, 0, 5, 20, 7));

test.each([
  ["A long wheel", "16px", "Page", 3000, ["1234"], "1234"],
  ["A long wheel", "17px", "Page", 3000, ["1234"], "1234"],
  ["A time", "16px", "Remind me at", 84, ["20", "07"], evening],
  ["A time before or after noon", "16px", "Remind me at", 74, ["8", "07", "PM"], evening],
])(
  "wheels start at their value, and keep it (%s, text of %s)",
  async (name, size, heading, rows, values, result) => {
    await page.evaluate((fontSize) => {
      document.documentElement.style.fontSize = fontSize;
      // As when the app loads another of its pages just then.
      new MutationObserver(() => {
        const sheet = Object.assign(document.createElement("link"), {
          rel: "stylesheet",
          href: `?${Math.random()}`,
        });
        document.head.append(sheet);
      }).observe(document.body, { childList: true, subtree: true });
    }, size);
    await open(name, heading);
    expect(await chosen(rows)).toEqual(values);
    await dialog().getByRole("button", { name: "Done" }).click();
    expect(await answer(heading)).toBe(result);
  },
);

test.each([
  ["by key", "End", "2999"],
  ["by a finger that lets go between two rows", 1010, "1259"],
])("a wheel that is turned %s before it has all of its rows stays there", async (_, turn, result) => {
  await page.evaluate((way) => {
    new MutationObserver((_, changes) => {
      const wheel = document.querySelector("[role=listbox]");
      if (!wheel) return;
      changes.disconnect();
      if (typeof way === "number") wheel.scrollBy({ top: way, behavior: "instant" });
      else wheel.dispatchEvent(new KeyboardEvent("keydown", { key: way, bubbles: true }));
    }).observe(document.body, { childList: true, subtree: true });
  }, turn);
  await open("A long wheel", "Page");
  expect(await chosen(3000)).toEqual([result]);
  await dialog().getByRole("button", { name: "Done" }).click();
  expect(await answer("Page")).toBe(result);
});

test("wheels that run at the same time are all heard", async () => {
  await open("A time before or after noon", "Remind me at");
  await dialog()
    .getByRole("listbox")
    .evaluateAll((wheels) => {
      for (const wheel of wheels) wheel.scrollTo({ top: 0, behavior: "instant" });
    });
  await dialog().getByRole("option", { name: "AM", selected: true }).waitFor();
  await dialog().getByRole("button", { name: "Done" }).click();
  expect(await answer("Remind me at")).toBe(JSON.stringify(new Date(2026, 0, 5)));
});

test("a wheel that is pulled beyond an end stays at its last row there", async () => {
  await open("Turn a wheel", "How do you read it?");
  for (const [place, name] of [
    [900, "Hardcover"],
    [-60, "Paper book"],
  ] as const) {
    await dialog()
      .getByRole("listbox")
      .evaluate((wheel, value) => {
        Object.defineProperty(wheel, "scrollTop", { value, configurable: true });
        wheel.dispatchEvent(new Event("scroll"));
      }, place);
    await dialog().getByRole("option", { name, selected: true }).waitFor();
  }
  await dialog().getByRole("button", { name: "Done" }).click();
  expect(await answer("How do you read it?")).toBe("0");
});

test("what is entered is handed over once it passes the check, by button or by key", async () => {
  await open("A range", "Pages");
  const [first, last] = [dialog().getByLabel("From"), dialog().getByLabel("To")];
  await first.fill("30");
  await first.press("Enter");
  expect(await last.evaluate((field) => field === document.activeElement)).toBe(true);
  await last.press("Enter");
  expect(await dialog().getByRole("alert").textContent()).toContain("before");
  await last.fill("31");
  await last.press("Enter");
  expect(await answer("Pages")).toBe('["30","31"]');
});

test("a comment isn't lost to a tap beside its sheet", async () => {
  await page.getByRole("button", { name: "A comment", exact: true }).click();
  const field = page.getByRole("textbox", { name: "What do you think of it now?" });
  await field.fill("Better than ever");
  await rest();
  await page.mouse.click(20, 20);
  await page.getByRole("button", { name: "Stay here" }).click();
  await rest();
  // So Safari tells of the key that ends a composed word.
  await field.dispatchEvent("keydown", { key: "Enter", keyCode: 229 });
  await rest();
  expect(await field.isVisible()).toBe(true);
  await field.press("Enter");
  await expect.poll(() => page.locator("output").textContent()).toContain("Better than ever");
});

test("deleting asks for the number that is shown, in the digits of any keyboard", async () => {
  await open("Delete with a number", "Delete the book");
  const number = (await dialog()
    .getByText(/^\d{6}$/)
    .textContent())!;
  const field = dialog().getByRole("textbox");
  await field.fill(number.slice(1));
  await field.press("Enter");
  expect(await dialog().getByRole("alert").count()).toBe(1);
  await field.fill(number.replaceAll(/\d/g, (digit) => "۰۱۲۳۴۵۶۷۸۹"[Number(digit)]!));
  await field.press("Enter");
  expect(await answer("Delete the book")).toBe("true");
});

test("half a colour code changes nothing", async () => {
  await page.getByRole("button", { name: "A colour", exact: true }).click();
  const code = dialog().getByLabel("Colour code");
  await code.fill("FF0000");
  await code.fill("FFF");
  await dialog().getByRole("button", { name: "Done" }).click();
  await expect.poll(() => page.locator("output").textContent()).toBe(String(0xffff0000));
});
