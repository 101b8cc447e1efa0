import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { linkInLastMail } from "../server/testing/linkInLastMail";
import { openTestCloud } from "../server/testing/openTestCloud";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { startFakeGoogle } from "./fakeGoogle";
import { findPort } from "./findPort";
import { passGuide } from "./passGuide";
import { startOpenId } from "./startOpenId";

const PORT = await findPort();
const ADDRESS = `http://localhost:${PORT}`;
const PASSWORD = "correct horse 1!";

let openId: Awaited<ReturnType<typeof startOpenId>>;
let drive: Awaited<ReturnType<typeof startFakeGoogle>>;
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let app: RunningApp;
let browser: BrowserContext;
let page: Page;

beforeAll(async () => {
  openId = await startOpenId(ADDRESS);
  drive = await startFakeGoogle();
  const google = { GOOGLE_CLIENT_ID: "test", GOOGLE_CLIENT_SECRET: "test" };
  cloud = await openTestCloud({ ADDRESS, ...google, GOOGLE_STAND_IN: openId.url });
  const env = { ...google, GOOGLE_STAND_IN: drive.url };
  app = await startApp({ api: cloud.routes, port: PORT, env });
  await openDevice();
});
afterAll(async () => {
  await browser?.close();
  await app?.stop();
  await cloud?.close();
  openId?.stop();
  drive?.stop();
});

async function openDevice(): Promise<void> {
  await browser?.close();
  browser = await openBrowser();
  page = await browser.newPage();
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.goto(app.url);
  await passGuide(page);
}

const top = () => page.locator(":is([role=main], [role=dialog]):not([inert])").last();
const tap = (name: string) => top().getByRole("button", { name }).first().click();
const read = (text: string) => top().getByText(text).waitFor();

async function addBook(title: string): Promise<void> {
  await top()
    .getByRole("button", { name: /^A new book/ })
    .click();
  await tap("Type it in");
  await page.getByRole("textbox", { name: "Title" }).fill(title);
  await page.getByRole("textbox", { name: "Total pages" }).fill("300");
  await tap("Save");
  await seeBook(title);
}

const seeBook = (title: string) => top().getByRole("button", { name: title }).first().waitFor();

async function signInWithGoogle(name: string): Promise<void> {
  const opened = page.waitForEvent("popup");
  await tap("Sign in with Google");
  const window = await opened;
  await window.locator("[name=login]").fill(name);
  await window.locator("[name=password]").fill("any");
  await window.locator("[type=submit]").click();
  await window.getByRole("button", { name: "Continue" }).click();
}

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
  await addBook("Persuasion");
  await tap("Your profile");
  await signInWithGoogle("bob");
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

test("a shelf with backups in Google Drive and that of an account become one", async () => {
  await openDevice();
  await addBook("Emma");
  for (const name of ["You and your settings", "Backups", "Google Drive", "Skip"]) await tap(name);
  await signInWithGoogle("bob");
  await page.getByText("Bob’s reading log").waitFor();
  for (const title of ["Emma", "Persuasion"]) await seeBook(title);

  // The reader's other devices get what is new to them.
  const sent = () => cloud.db.selectFrom("change").select("doc").execute();
  await expect.poll(async () => (await sent()).map(({ doc }) => doc).join()).toContain("Emma");
});
