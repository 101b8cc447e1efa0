import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { AccountCloud } from "@/cloud/AccountCloud";
import { CloudConnection } from "@/cloud/CloudConnection";
import { UserCloud } from "@/cloud/UserCloud";
import { UserModel } from "@/model/sync/UserModel";
import { openTestCloud } from "../server/testing/openTestCloud";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { findPort } from "./findPort";
import { passGuide } from "./passGuide";

const PORT = await findPort();
const ADDRESS = `http://localhost:${PORT}`;
const [EMAIL, PASSWORD] = ["ann@example.org", "correct horse 1!"];

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let app: RunningApp;
let document: UserCloud;
const browsers: BrowserContext[] = [];

beforeAll(async () => {
  cloud = await openTestCloud({ ADDRESS });
  app = await startApp({ api: cloud.routes, port: PORT });
  const connection = new CloudConnection(cloud.device());
  const { id } = await new AccountCloud(connection).signUp(EMAIL, PASSWORD);
  document = new UserCloud(connection);
  await document.write(UserModel.create(EMAIL, ["password"], { uid: id, name: "Ann" }).toJson(), "test");
});
afterAll(async () => {
  for (const browser of browsers) await browser.close();
  await app?.stop();
  await cloud?.close();
});

const top = (page: Page) => page.locator(":is([role=main], [role=dialog]):not([inert])").last();
const tap = (page: Page, name: string | RegExp) => top(page).getByRole("button", { name }).first().click();

async function openDevice(): Promise<Page> {
  const browser = await openBrowser();
  browsers.push(browser);
  const page = await browser.newPage();
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.goto(app.url);
  await passGuide(page);
  return page;
}

async function signIn(page: Page): Promise<void> {
  await tap(page, "Your profile");
  const ways = top(page).getByText(/^Sign in with/);
  await ways.first().waitFor();
  // This server knows no other.
  expect(await ways.allTextContents()).toEqual(["Sign in with email"]);
  await tap(page, "Sign in with email");
  await page.getByLabel("Email address").fill(EMAIL);
  await page.getByLabel("Password", { exact: true }).fill(PASSWORD);
  await tap(page, "Sign in");
}

async function addBook(page: Page, title: string): Promise<void> {
  await tap(page, /^A new book/);
  await tap(page, "Type it in");
  await page.getByRole("textbox", { name: "Title" }).fill(title);
  await page.getByRole("textbox", { name: "Total pages" }).fill("300");
  await tap(page, "Save");
  await seeBook(page, title);
}

const seeBook = (page: Page, title: string) =>
  top(page).getByRole("button", { name: title }).first().waitFor({ timeout: 60_000 });

test("two devices show the same books at once, also after one has sent its library anew", async () => {
  const phone = await openDevice();
  await addBook(phone, "Emma");
  await signIn(phone);
  await tap(phone, "Use the books on this device");
  await tap(phone, "Yes");
  await phone.getByText("Ann’s reading log").waitFor({ timeout: 60_000 });

  const tablet = await openDevice();
  // It has no books of its own, so there is nothing to choose.
  await signIn(tablet);
  await seeBook(tablet, "Emma");
  // The sync begins once the reader has what he came for.
  await tablet.waitForTimeout(3000);
  await addBook(phone, "Persuasion");
  await seeBook(tablet, "Persuasion");

  await document.update({ force_reupload_db: true }, "test");
  await phone.reload();
  await phone.getByText("Time to tidy up your account").waitFor();
  await tap(phone, "Start");
  await tablet.getByText("Another device has replaced").waitFor({ timeout: 60_000 });
  await tap(tablet, "Yes");
  for (const page of [phone, tablet]) await seeBook(page, "Persuasion");
  expect(await document.read()).toMatchObject({ force_reupload_db: false });
});
