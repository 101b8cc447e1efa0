/*
 * Checks how pages and overlays share one stack: what stays on top, what gets closed, what waiting
 * promises receive and which pages are reported. The tests work on the same module-wide stack, so
 * it is emptied after each one.
 */
import { afterEach, expect, test, vi } from "vitest";
import { showLoadingWhile } from "../dialogs/dialogs";
import { openOverlay } from "../dialogs/openOverlay";
import {
  followShownScreens,
  openPage,
  pushPage,
  registerScreens,
  replaceAllPages,
  resetNavigation,
  returnToPage,
  topScreenName,
} from "./navigator";
import { routeStack } from "./RouteStack";

/**
 * Loads asynchronously, but `open` puts the route on the stack at once, so the names can be
 * checked without waiting.
 */
const page = async () => ({ default: () => null });
registerScreens({ demo_shelf: page, demo_book: page, demo_form: page } as object);
const lock = () => openPage("demo_form", {}, { transition: "none", keepOnTop: true });

afterEach(resetNavigation);

test("nothing that opens or closes meanwhile comes above the lock or takes it away", async () => {
  pushPage("demo_shelf");
  let lockPage: ReturnType<typeof lock> | undefined;
  const done = await showLoadingWhile(async () => {
    lockPage = lock();
  });
  expect(done).toBe(true);
  expect(topScreenName()).toBe("demo_form");

  const question = openOverlay("Any news?");
  // Closes the shelf and the question, whose result is therefore undefined. The lock is filtered
  // out by `keepOnTop` and stays above the book, though the book was opened later.
  replaceAllPages("demo_book", { number: 1 });
  expect(await question.result).toBeUndefined();
  expect(topScreenName()).toBe("demo_form");

  lockPage!.close();
  expect(topScreenName()).toBe("demo_book");
  expect(routeStack.openRoutes).toHaveLength(1);
});

test("the reader is brought back to a page below others, but not past the lock", () => {
  pushPage("demo_shelf");
  const book = openPage("demo_book", { number: 1 });
  pushPage("demo_shelf");
  openOverlay("Any news?");
  const lockPage = lock();
  // Above the book lie the second shelf, the overlay and the lock. The first two close and the
  // lock is skipped, so the book appears only once the lock closes.
  returnToPage(book);
  expect(topScreenName()).toBe("demo_form");
  lockPage.close();
  expect(routeStack.top).toBe(book);
});

test("a restart ends all that waits for a page or an answer", async () => {
  pushPage("demo_shelf");
  const waiting = [pushPage("demo_book", { number: 1 }), openOverlay("Sure?").result, lock().result];
  resetNavigation();
  expect(await Promise.all(waiting)).toEqual([undefined, undefined, undefined]);
  expect(routeStack.getRoutes()).toEqual([]);
});

test("each page that becomes the current one is told, overlays are not", async () => {
  const shown = vi.fn();
  const stop = followShownScreens(shown);
  pushPage("demo_shelf");
  const book = openPage("demo_book", { number: 1 });
  // An overlay leaves `topPage` as it was, so the listener is not called. Closing the book
  // uncovers the shelf, hence the third call.
  openOverlay("A sheet").close();
  book.close();
  stop();
  expect(shown.mock.calls).toEqual([["demo_shelf"], ["demo_book"], ["demo_shelf"]]);
});
