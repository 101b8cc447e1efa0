import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { locate, resetLocator } from "@/platform/locator";
import { AppEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { memoryServices } from "@/storage/testing/memoryServices";
import { runStartChecks } from "./runStartChecks";

afterEach(async () => {
  vi.useRealTimers();
  await resetLocator();
  vi.unstubAllGlobals();
});

test("a reader is asked one thing at a start", async () => {
  vi.stubGlobal("document", new EventTarget());
  // The sync, which would begin later, has tests of its own.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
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
