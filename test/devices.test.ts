import type { BrowserContext, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { AccountCloud } from "@/cloud/AccountCloud";
import { CloudConnection } from "@/cloud/CloudConnection";
import { UserCloud } from "@/cloud/UserCloud";
import { UserModel } from "@/model/sync/UserModel";
import { openTestCloud } from "../server/testing/openTestCloud";
import { type RunningApp, startApp } from "./app";
import { openBrowser } from "./browser";
import { exportBooks } from "./exportBooks";
import { findPort } from "./findPort";
import { passGuide } from "./passGuide";
import { shown, tap } from "./screen";

const PORT = await findPort();
const ADDRESS = `http://localhost:${PORT}`;
const PASSWORD = "correct horse 1!";

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
let app: RunningApp;
const browsers: BrowserContext[] = [];

beforeAll(async () => {
  cloud = await openTestCloud({ ADDRESS });
  app = await startApp({ api: cloud.routes, port: PORT });
});
afterAll(async () => {
  for (const browser of browsers) await browser.close();
  await app?.stop();
  await cloud?.close();
});

/** An account without books, and its document. */
async function openAccount(email: string): Promise<UserCloud> {
  const connection = new CloudConnection(cloud.device());
  const { id } = await new AccountCloud(connection).signUp(email, PASSWORD);
  const document = new UserCloud(connection);
  await document.write(UserModel.create(email, ["password"], { uid: id, name: "Ann" }).toJson(), "test");
  return document;
}

async function openDevice(): Promise<Page> {
  const browser = await openBrowser();
  browsers.push(browser);
  const page = await browser.newPage();
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.goto(app.url);
  await passGuide(page);
  return page;
}

async function signIn(page: Page, email: string): Promise<void> {
  await tap(page, "Your profile");
  const ways = shown(page).getByText(/^Sign in with/);
  await ways.first().waitFor();
  // This server knows no other.
  expect(await ways.allTextContents()).toEqual(["Sign in with email"]);
  await tap(page, "Sign in with email");
  await page.getByLabel("Email address").fill(email);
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

const book = (page: Page, title: string) => shown(page).getByRole("button", { name: title });
const seeBook = (page: Page, title: string) => book(page, title).first().waitFor({ timeout: 60_000 });

async function openHome(page: Page): Promise<void> {
  await page.goto(app.url);
  await page.getByText("Ann’s reading log").waitFor();
}

test("two devices show the same books at once, also after one has sent its library anew", async () => {
  const email = "ann@example.org";
  const document = await openAccount(email);
  const phone = await openDevice();
  await addBook(phone, "Emma");
  await signIn(phone, email);
  await tap(phone, "Use the books on this device");
  await tap(phone, "Yes");
  await phone.getByText("Ann’s reading log").waitFor({ timeout: 60_000 });

  const tablet = await openDevice();
  // It has no books of its own, so there is nothing to choose.
  await signIn(tablet, email);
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

test("a restored book stays, also when a device comes back on-line that knows it as deleted", async () => {
  const email = "ben@example.org";
  await openAccount(email);
  const phone = await openDevice();
  for (const title of ["Emma", "Dune"]) await addBook(phone, title);
  await signIn(phone, email);
  await tap(phone, "Use the books on this device");
  await tap(phone, "Yes");
  await phone.getByText("Ann’s reading log").waitFor();
  const tablet = await openDevice();
  await signIn(tablet, email);
  await seeBook(tablet, "Dune");
  await tap(phone, "You and your settings");
  const { content: backup } = await exportBooks(phone, "Database");
  await openHome(phone);
  for (const name of ["Dune", "More", "Delete the book"]) await tap(phone, name);
  const number = await shown(phone).getByText(/^\d+$/).textContent();
  await shown(phone).getByLabel("Type the number above").fill(number!);
  await tap(phone, "Delete");
  await expect.poll(() => book(tablet, "Dune").count()).toBe(0);

  const line = tablet.context();
  await line.setOffline(true);
  await openHome(phone);
  for (const name of ["You and your settings", "Import books", "A Verolind backup or database"])
    await tap(phone, name);
  const chooser = phone.waitForEvent("filechooser");
  await tap(phone, "Choose a backup");
  const file = { name: "Database.verolind", mimeType: "application/zip", buffer: backup };
  await (await chooser).setFiles(file);
  for (const _ of ["chosen", "confirmed"]) await tap(phone, "Import books");
  await phone.getByText("All your books are in your account").waitFor();

  // The app hears of the new books while its engine still waits for an answer.
  await line.route(/api\/changes\?/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 2000));
    await route.continue();
  });
  await line.setOffline(false);
  await tablet.getByText("Another device has replaced").waitFor();
  await tap(tablet, "Yes");
  await seeBook(tablet, "Dune");
  // What was sent meanwhile has arrived, too.
  await addBook(tablet, "Persuasion");
  await seeBook(phone, "Persuasion");
  await seeBook(phone, "Dune");
});
