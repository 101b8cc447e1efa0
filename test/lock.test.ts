import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from "vitest";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { passGuide } from "./passGuide";
import { tap } from "./screen";
import { setHidden } from "./setHidden";

let server: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  server = await startApp();
  browser = await openBrowser();
  await setCode();
});
afterAll(async () => {
  await browser.close();
  await server.stop();
});

beforeEach(async () => {
  page = await openApp();
  await lockPage().waitFor();
});
afterEach(() => page.close());

async function openApp(): Promise<Page> {
  const tab = await browser.newPage();
  await tab.goto(server.url);
  return tab;
}

const mainPage = () => page.getByRole("navigation", { name: "Main pages" });
const lockPage = (tab = page) => tab.getByText("Enter your code");

async function flip(name: string): Promise<void> {
  // While it slides to its place, a switch takes no tap.
  await page.waitForTimeout(800);
  await page.getByRole("switch", { name }).click();
}

async function enter(code: string): Promise<void> {
  for (const digit of code) await tap(page, digit);
}

async function openLockSettings(): Promise<void> {
  await tap(page, "You and your settings");
  await tap(page, "App lock");
}

async function setCode(): Promise<void> {
  page = await openApp();
  await passGuide(page);
  await openLockSettings();
  await flip("Lock with a code");
  for (const [hint, code] of [
    ["Choose a four-digit code", "1234"],
    ["Enter it again", "1243"],
    ["The two codes don’t match", "1234"],
    ["Enter it again", "1234"],
  ] as const) {
    await page.getByText(hint).waitFor();
    await enter(code);
  }
  await page.getByRole("button", { name: "Change the code" }).waitFor();
  await page.close();
}

/** All that can be read on the screen. */
const seen = (tab = page) => tab.locator("body").innerText();

test("no key and no other code leads past the lock", async () => {
  const expectLocked = () => expect.poll(seen).toMatch(/^Welcome back\s+Enter your code\s+0 digits entered/);
  await expectLocked();
  for (let i = 0; i < 3; i++) {
    await page.evaluate(() => history.back());
    await page.keyboard.press("Escape");
    await page.waitForTimeout(200);
  }
  await expectLocked();
  await enter("4321");
  await page.getByText("That’s not the code").waitFor({ state: "attached" });
  await expectLocked();
  await page.keyboard.type("1234");
  await mainPage().waitFor();
});

test("whoever leaves the app finds it covered, then locked, then as it was", async () => {
  await enter("1234");
  await openLockSettings();
  // Some things fade away by themselves.
  await page.getByText("Change the code").evaluate((title) => {
    title.style.transition = "visibility 1s 1s";
  });

  await setHidden(page, true);
  expect(await seen()).toBe("");
  await setHidden(page, false);
  await lockPage().waitFor();
  expect(await seen()).not.toContain("App lock");

  // While the code is being checked.
  await enter("1234");
  await setHidden(page, true);
  await lockPage().waitFor({ state: "detached" });
  expect(await seen()).toBe("");
  await setHidden(page, false);
  await lockPage().waitFor();
  expect(await seen()).not.toContain("App lock");

  await enter("1234");
  await tap(page, "Change the code");
});

test("whoever was writing goes on where he was", async () => {
  await enter("1234");
  await page.getByRole("button", { name: "A new book" }).click();
  await page.getByRole("button", { name: "Type it in" }).click();
  const title = page.getByRole("textbox", { name: "Title" });
  await title.click();
  await page.keyboard.type("War and ");
  await setHidden(page, true);
  await setHidden(page, false);
  await lockPage().waitFor();
  await enter("1234");
  await lockPage().waitFor({ state: "detached" });
  await page.keyboard.type("Peace");
  expect(await title.inputValue()).toBe("War and Peace");
});

test("whoever leaves while the first code is checked has not opened the app for the next one", async () => {
  await enter("1234");
  await setHidden(page, true);
  await page.locator("nav").waitFor({ state: "attached" });
  // It fades away first.
  await lockPage().waitFor({ state: "detached" });
  expect(await seen()).toBe("");
  await setHidden(page, false);
  await lockPage().waitFor();
  await enter("1234");
  await mainPage().waitFor();
});

test("a second tab asks for the code, and so does the first when it takes over again", async () => {
  await enter("1234");
  await mainPage().waitFor();
  const second = await openApp();
  for (const tab of [second, page]) {
    await tap(tab, "Continue here");
    await lockPage(tab).waitFor();
    expect(await seen(tab)).not.toContain("Your reading log");
  }
  await second.close();
});

test("the device's check of its owner opens the lock, and the code does where that fails", async () => {
  const device = await browser.newCDPSession(page);
  await device.send("WebAuthn.enable");
  const { authenticatorId } = await device.send("WebAuthn.addVirtualAuthenticator", {
    options: {
      protocol: "ctap2",
      transport: "internal",
      hasUserVerification: true,
      isUserVerified: true,
      automaticPresenceSimulation: true,
    },
  });
  const useBiometric = page.getByRole("button", { name: "Use fingerprint or face" });
  expect(await useBiometric.isVisible()).toBe(false);
  await enter("1234");
  await openLockSettings();
  await flip("Unlock with fingerprint or face");
  await page.getByRole("switch", { name: "Unlock with fingerprint or face", checked: true }).waitFor();
  await page.reload();
  await mainPage().waitFor();

  await device.send("WebAuthn.setUserVerified", { authenticatorId, isUserVerified: false });
  await page.reload();
  await useBiometric.click();
  await enter("1234");
  await openLockSettings();

  await flip("Lock with a code");
  await page.getByRole("button", { name: "Change the code" }).waitFor({ state: "detached" });
  await page.reload();
  await mainPage().waitFor();
});
