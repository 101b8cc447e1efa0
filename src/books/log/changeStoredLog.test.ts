/*
 * Runs changeStoredLog against storage in memory, from the edit function through to the stored
 * book and the remembered shops. One purchase is made while the book exists and one after it was
 * deleted, so that both answers are seen.
 */
import { afterEach, expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { locate, resetLocator } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { memoryServices } from "@/storage/testing/memoryServices";
import { routeStack } from "@/ui/navigation/RouteStack";
import { changeStoredLog } from "./changeStoredLog";

afterEach(() => resetLocator());

test("a purchase is stored with the book, and its shop offered from then on; without the book, the reader hears of it", async () => {
  const { books } = await memoryServices();
  const book = await books.addNew(new BookModel("Emma"));
  const buy = (from: string) =>
    changeStoredLog(book.key, "purchases", (before) => [...before, new PurchaseModel({ from, price: 5 })]);

  expect(await buy("Corner shop")).toBe(true);
  expect((await books.get(book.key))!.value).toMatchObject({ lastPurchasePrice: 5, purchases: [{}] });
  await books.delete(book, { delta: null });
  expect(await buy("Market")).toBe(false);
  // The message that the book is gone counts as an open route.
  expect(routeStack.openRoutes).toHaveLength(1);
  // "Market" is absent because changeStoredLog returns before it remembers the shop when nothing
  // was stored.
  expect(locate(SettingsBloc).settings.purchaseFromList).toEqual(["Corner shop"]);
});
