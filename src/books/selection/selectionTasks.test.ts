/*
 * Runs the tasks against in-memory storage to see how they and the selection stay in step. The
 * first test makes one book's write fail and then walks through the dialogs by closing the top
 * route; the second deletes books behind the selection's back. Both start from selectBooks, which
 * stores wishlist books and selects all of them.
 */
import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { locate, resetLocator } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { memoryServices } from "@/storage/testing/memoryServices";
import { routeStack } from "@/ui/navigation/RouteStack";
import { BookSelection } from "./BookSelection";
import { deleteTask, removeFromWishlistTask } from "./selectionTasks";

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  return resetLocator();
});

async function selectBooks(count: number) {
  const storage = await memoryServices();
  locate(SettingsBloc).settings.deleteModalType = "withoutNumber";
  const keys = Array.from({ length: count }, (_, index) => String(100 + index));
  await storage.books.putAll(
    keys.map((key) => new KeyedRecord(key, new BookModel(key, { wishlist: true }))),
    { delta: null },
  );
  // An empty navigator offers no vibration to what choose() calls below.
  vi.stubGlobal("navigator", {});
  const selection = new BookSelection();
  selection.start();
  selection.choose(keys);
  return { ...storage, keys, selection };
}

test("after a batch that fails the app is free, and what is left to do is still selected", async () => {
  const { books, deltas, keys, selection } = await selectBooks(120);
  vi.spyOn(console, "error").mockReturnValue();
  const real = deltas.outgoing.bind(deltas);
  // The keys run from 100 to 219, so 160 is the 61st: a failure there comes after some batches of
  // a delete are through.
  const outgoing = vi.spyOn(deltas, "outgoing").mockImplementation(async (delta) => {
    if (delta.modelKey === "160") throw new Error("The disk is full");
    return real(delta);
  });

  await removeFromWishlistTask.run(keys, selection);
  // The one route left is the failure message; a loading display that stayed open would make it
  // two.
  expect(routeStack.openRoutes).toHaveLength(1);
  routeStack.top!.close();
  expect([(await books.get("100"))!.value.wishlist, selection.state.keys?.size]).toEqual([true, 120]);

  const deleting = deleteTask.run(keys, selection);
  // run() goes on without a pause up to the confirm dialog, so that is already the top route here
  // and can be answered at once.
  routeStack.top!.close("ok");
  await deleting;
  expect(routeStack.openRoutes).toHaveLength(1);
  routeStack.top!.close();
  // Of 120 books 50 are gone, and the failing batch with 160 in it is still whole. The selection
  // has shrunk to the same 70 through followBooks, without the task's doing.
  expect([await books.count(), selection.state.keys?.size]).toEqual([70, 70]);

  outgoing.mockRestore();
  await removeFromWishlistTask.run([...selection.state.keys!], selection);
  expect(selection.state.keys).toBeUndefined();
  expect((await books.find()).some(({ value }) => value.wishlist)).toBe(false);
  expect(routeStack.openRoutes).toHaveLength(0);
});

test("a selected book that is deleted elsewhere is no longer counted", async () => {
  const { books, selection } = await selectBooks(3);
  await books.remove((await books.get("101"))!);
  await vi.waitFor(() => expect([...selection.state.keys!]).toEqual(["100", "102"]));
  selection.end();
  // With no selection, forgetDeleted compares 0 with 0 and sets nothing. Otherwise undefined would
  // become an empty set, which means that selecting is still on.
  await books.remove((await books.get("102"))!);
  expect(selection.state.keys).toBeUndefined();
  selection.dispose();
});
