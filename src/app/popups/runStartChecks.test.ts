import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { locate, register, resetLocator } from "@/platform/locator";
import { AppEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { UserBloc } from "@/state/UserBloc";
import { memoryServices } from "@/storage/testing/memoryServices";
import { runStartChecks } from "./runStartChecks";

beforeEach(() => {
  vi.stubGlobal("document", new EventTarget());
  vi.stubGlobal("navigator", {});
  // The sync, which would begin later, has tests of its own.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
});
afterEach(async () => {
  vi.useRealTimers();
  await resetLocator();
  vi.unstubAllGlobals();
});

test("a reader is asked one thing at a start", async () => {
  const { books } = await memoryServices();
  const events: string[] = [];
  locate(AppEventBus).listen(({ type }) => events.push(type));
  await runStartChecks();
  expect(events).toEqual(["signInRequest"]);
  Object.assign(locate(SettingsBloc).settings, { searchBookLanguage: "ko", useAdultFilter: false });
  await books.addNew(new BookModel("밤", { link: "https://ridibooks.com/books/1" }));
  await runStartChecks();
  expect(events.slice(1)).toEqual(["adultCoversToRefetch"]);
});

test.each([
  { where: "a tab of an iPhone", standalone: false, isSignedIn: false, isOffered: true },
  { where: "a tab of an iPhone, and an account", standalone: false, isSignedIn: true, isOffered: false },
  { where: "an iPhone's home screen", standalone: true, isSignedIn: false, isOffered: false },
  { where: "any other browser", standalone: undefined, isSignedIn: false, isOffered: false },
])("books in $where", async ({ standalone, isSignedIn, isOffered }) => {
  const { books } = await memoryServices();
  Object.assign(navigator, { standalone });
  register(UserBloc, () => ({ user: null, isSignedIn, needsSignIn: false }) as UserBloc);
  const events: string[] = [];
  locate(AppEventBus).listen(({ type }) => events.push(type));
  await runStartChecks();
  expect(events).not.toContain("homeScreenOffer");
  await books.addNew(new BookModel("Dune"));
  await runStartChecks();
  expect(events.includes("homeScreenOffer")).toBe(isOffered);
});
