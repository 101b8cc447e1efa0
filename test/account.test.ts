import type { BrowserContext, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, expect, test } from "vitest";
import { linkInLastMail } from "../server/testing/linkInLastMail";
import { openTestCloud } from "../server/testing/openTestCloud";
import type { RunningApp } from "./app";
import { openBrowser } from "./browser";
import { startFakeGoogle } from "./fakeGoogle";
import { findPort } from "./findPort";
import { openStorage, startWithStorage } from "./openStorage";
import { screenOf } from "./screen";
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
  app = await startWithStorage({ api: cloud.routes, port: PORT, env });
});
afterEach(() => browser.close());
afterAll(async () => {
  await app?.stop();
  await cloud?.close();
  openId?.stop();
  drive?.stop();
});

/** Opens the app in a new browser, with these books on the shelf. */
async function openDevice(...titles: string[]): Promise<void> {
  browser = await openBrowser();
  page = await browser.newPage();
  await page.emulateMedia({ reducedMotion: "reduce" });
  await openStorage(page, app);
  await page.evaluate(async (titles) => {
    const { BookModel, skipGuide, storage } = storagePage;
    await skipGuide();
    for (const title of titles) await storage.books.addNew(new BookModel(title, { totalPage: 300 }));
  }, titles);
  await page.goto(app.url);
}

const { shown, tap } = screenOf(() => page);
const read = (text: string) => shown().getByText(text).waitFor();
const seeBook = (title: string) => shown().getByRole("button", { name: title }).first().waitFor();

async function signInWithGoogle(name: string): Promise<void> {
  const opened = page.waitForEvent("popup");
  await tap("Sign in with Google");
  const window = await opened;
  await window.locator("[name=login]").fill(name);
  await window.locator("[name=password]").fill("any");
  await window.locator("[type=submit]").click();
  await window.getByRole("button", { name: "Continue" }).click();
}

async function openAccountWithGoogle(name: string): Promise<void> {
  await tap("Your profile");
  await signInWithGoogle(name.toLowerCase());
  await read("You have no account yet");
  await tap("OK");
  await giveName(name);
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
  await openDevice();
  await tap("Your profile");
  await tap("Create an account");
  await tap("Sign up with email");
  await page.getByLabel("Email address").fill("ann@example.org ");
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
  const number = shown().getByText(/^\d{6}$/);
  await page.getByLabel("Type the number above").fill((await number.textContent())!);
  await tap("Delete my account");
  await page.getByText("Your reading log").waitFor({ timeout: 60_000 });
  const erased = cloud.db.selectFrom("cloud_user").where("is_deleted", "=", 1).selectAll();
  expect(await erased.execute()).toHaveLength(1);
});

test("an account elsewhere opens one here, and signing out leaves it", async () => {
  await openDevice("Persuasion");
  await openAccountWithGoogle("Bob");

  await tap("Your profile");
  await read("bob@example.org");
  await tap("Sign out");
  await tap("OK");
  await page.getByText("You are signed out").waitFor();
  await page.getByText("Your reading log").waitFor();
});

test("a shelf with backups in Google Drive and that of an account become one", async () => {
  await openDevice("Persuasion");
  await openAccountWithGoogle("Cleo");
  await browser.close();
  await openDevice("Emma");
  for (const name of ["You and your settings", "Backups", "Google Drive", "Skip"]) await tap(name);
  await signInWithGoogle("cleo");
  await page.getByText("Cleo’s reading log").waitFor();
  for (const title of ["Emma", "Persuasion"]) await seeBook(title);

  // The reader's other devices get what is new to them.
  const sent = () => cloud.db.selectFrom("change").select("doc").execute();
  await expect.poll(async () => (await sent()).map(({ doc }) => doc).join()).toContain("Emma");
});
