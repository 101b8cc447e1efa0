import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { linkInLastMail } from "../server/testing/linkInLastMail";
import { openTestCloud } from "../server/testing/openTestCloud";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { findPort } from "./findPort";
import { passGuide } from "./passGuide";
import { startOpenId } from "./startOpenId";

const PORT = await findPort();
const ADDRESS = `http://localhost:${PORT}`;
const PASSWORD = "correct horse 1!";

let openId: Awaited<ReturnType<typeof startOpenId>>;
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let app: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  openId = await startOpenId(ADDRESS);
  const google = { GOOGLE_CLIENT_ID: "test", GOOGLE_CLIENT_SECRET: "test", GOOGLE_STAND_IN: openId.url };
  cloud = await openTestCloud({ ADDRESS, ...google });
  app = await startApp({ api: cloud.routes, port: PORT });
  browser = await openBrowser();
  page = await browser.newPage();
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.goto(app.url);
  await passGuide(page);
});
afterAll(async () => {
  await browser?.close();
  await app?.stop();
  await cloud?.close();
  openId?.stop();
});

const top = () => page.locator(":is([role=main], [role=dialog]):not([inert])").last();
const tap = (name: string) => top().getByRole("button", { name }).first().click();
const read = (text: string) => top().getByText(text).waitFor();

/** From the new account to the main page, with the books of this device. */
async function giveName(name: string): Promise<void> {
  await tap("Name");
  await page.getByRole("textbox", { name: "Name" }).fill(name);
  await tap("OK");
  await page.getByRole("button", { name: "Create an account" }).last().click();
  await page.getByText(`${name}’s reading log`).waitFor({ timeout: 60_000 });
}

test("an account by e-mail, from the first tap until it is deleted", async () => {
  await tap("Your profile");
  await tap("Create an account");
  await tap("Sign up with email");
  await page.getByLabel("Email address").fill("ann@example.org");
  await page.getByLabel("Password", { exact: true }).fill(PASSWORD);
  await page.getByLabel("Repeat the password").fill(PASSWORD);
  await tap("Create an account");
  await read("on its way to ann@example.org");
  await tap("OK");
  const mail = await browser.newPage();
  await mail.goto(linkInLastMail(cloud.settings.data));
  await mail.getByText("Your address is confirmed").waitFor();
  await mail.close();
  await tap("I’ve opened the link");
  await read("Your address is confirmed");
  await tap("OK");
  await giveName("Ann");

  await tap("Your profile");
  await tap("Delete the account");
  await tap("Delete my account");
  const number = top().getByText(/^\d{6}$/);
  await page.getByLabel("Type the number above").fill((await number.textContent())!);
  await tap("Delete my account");
  await page.getByText("Your reading log").waitFor({ timeout: 60_000 });
  expect(await cloud.db.selectFrom("cloud_user").select("is_deleted").execute()).toEqual([{ is_deleted: 1 }]);
});

test("an account elsewhere opens one here, and signing out leaves it", async () => {
  await tap("Your profile");
  const opened = page.waitForEvent("popup");
  await tap("Sign in with Google");
  const window = await opened;
  await window.locator("[name=login]").fill("bob");
  await window.locator("[name=password]").fill("any");
  await window.locator("[type=submit]").click();
  await window.getByRole("button", { name: "Continue" }).click();
  await read("You have no account yet");
  await tap("OK");
  await giveName("Bob");

  await tap("Your profile");
  await read("bob@example.org");
  await tap("Sign out");
  await tap("OK");
  await page.getByText("You are signed out").waitFor();
  await page.getByText("Your reading log").waitFor();
});
