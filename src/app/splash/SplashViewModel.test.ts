/*
 * Runs the whole splash against services in memory and looks at what it leaves behind: the
 * destination, the stored names, the files and the deltas. Each test opens a shelf, fills it and
 * calls `runSplash`, often several times on the same services, since much of the behaviour depends
 * on what an earlier start has stored.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";

import { BookModel } from "@/model/books/BookModel";
import { temporaryPath } from "@/platform/FileStore";
import { register, resetLocator } from "@/platform/locator";
import { AppLock } from "@/settings/lock/AppLock";
import { UserBloc } from "@/state/UserBloc";
import { memoryServices } from "@/storage/testing/memoryServices";
import { SplashViewModel } from "./SplashViewModel";

beforeEach(() => {
  // The waits of the splash pass at once; the database has no timers that matter here.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  for (const level of ["error", "debug"] as const) vi.spyOn(console, level).mockImplementation(() => {});
});
afterEach(async () => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  await resetLocator();
});

/**
 * The view model also locates `UserBloc` and `AppLock`, so both are registered here on top of the
 * services. `lock` is handed out so that a test can make its check fail.
 */
async function openShelf() {
  const services = await memoryServices();
  register(UserBloc, () => new UserBloc());
  const lock = { hasLockNumbers: vi.fn(async () => false) };
  register(AppLock, () => lock as unknown as AppLock);
  return { ...services, lock };
}

/** Answers with the last state. */
async function runSplash() {
  const splash = new SplashViewModel(Promise.resolve());
  splash.start();
  const isOver = async () => {
    // The splash waits at least 1000 ms beside its steps and another 1000 ms at 100 percent. Each
    // try moves the clock on by 1000, and the expectation throws until a destination or a failure
    // is there, which makes `waitFor` try again.
    await vi.advanceTimersByTimeAsync(1000);
    expect(splash.state.destination ?? splash.state.failure).toBeTruthy();
  };
  await vi.waitFor(isOver, { timeout: 10_000 });
  return splash.state;
}

test("a start tidies up, and leads to the guide once", async () => {
  const { books, deltas, files, publishers } = await openShelf();
  await books.addNew(new BookModel("Dune", { publisher: "Sand" }));
  await files.write(`${temporaryPath}/export/books.csv`, "old");

  expect(await runSplash()).toMatchObject({ destination: "gotoHowToUse", progress: 100 });
  expect(await deltas.countUploading()).toBe(0);
  expect(await files.exists(`${temporaryPath}/export/books.csv`)).toBe(false);
  expect(await publishers.count()).toBe(1);
  // The first start stored `read_how_to_use`, so the second one skips the guide.
  expect((await runSplash()).destination).toBe("gotoNext");
});

test("names that the lists have missed are there again a week later", async () => {
  const { authors, books, preferences } = await openShelf();
  await books.addNew(new BookModel("Dune", { authors: ["Ann Lee"] }));
  await runSplash();
  await books.addNew(new BookModel("Emma", { authors: ["Bo Park"] }));
  await runSplash();
  // Still one: the weekly moment has not come, and a list that isn't empty is not rebuilt before
  // it. So Bo Park is missing.
  expect(await authors.count()).toBe(1);
  // A moment that has just passed makes the next start rebuild all lists.
  await preferences.setInt("next_reset_tags_ts", Date.now() - 1);
  await runSplash();
  expect(await authors.count()).toBe(2);
});

test("a step that fails doesn't keep the reader out, but a lock that can't be checked does", async () => {
  const { preferences, versions, lock, books, authors } = await openShelf();
  await books.addNew(new BookModel("Dune", { authors: ["Ann Lee"] }));
  // This breaks the upgrades inside the first step, and the author count below shows that later
  // steps still ran. `setBool` fails only after the destination is set.
  vi.spyOn(versions, "get").mockRejectedValue(new Error("unreadable"));
  vi.spyOn(preferences, "setBool").mockRejectedValue(new Error("disk full"));
  const state = await runSplash();
  expect(state.destination).toBe("gotoHowToUse");
  expect(state.failure).toBeUndefined();
  expect(await authors.count()).toBe(1);
  // The lock is asked outside of `step`, so its rejection reaches the catch in `start` and
  // `finish` is not called.
  lock.hasLockNumbers.mockRejectedValue(new Error("unreadable"));
  expect(await runSplash()).toMatchObject({ destination: null, failure: expect.any(Error) });
});
