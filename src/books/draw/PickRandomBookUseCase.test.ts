/*
 * Checks which books a random draw can return. Each test adds books to fresh services, draws many
 * times with one set of options and compares the titles that turned up with the expected ones. The
 * first test covers the choice of candidates, the second the step from a drawn volume to the first
 * waiting one of its series.
 */
import { beforeEach, expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { PickRandomBookUseCase } from "./PickRandomBookUseCase";

const begun = () => [new ReadRecordModel({ status: "READING", start: 1 })];

async function drawnTitles(options: { collectionKey?: string; includeWishlist: boolean }): Promise<string[]> {
  const titles = new Set<string>();
  // Many draws make a missed candidate very unlikely: with three equally likely titles, one given
  // title stays out of all 60 with odds of (2/3)^60, about 3 in 100 billion. A draw that finds
  // nothing counts as "-".
  for (let i = 0; i < 60; i++)
    titles.add((await new PickRandomBookUseCase().call(options))?.value.title ?? "-");
  return [...titles].sort();
}

// Vitest runs a function returned from this hook as a cleanup, so `void` drops whatever the setup
// resolves to.
beforeEach(async () => void (await memoryServices()));

test("any book that was not begun can be drawn, wishes only when they count", async () => {
  const books = locate(BookRepo);
  expect(await drawnTitles({ includeWishlist: true })).toEqual(["-"]);
  await books.addNew(new BookModel("one"));
  await books.addNew(new BookModel("two", { collectionKeys: ["c"] }));
  await books.addNew(new BookModel("wish", { wishlist: true }));
  await books.addNew(new BookModel("begun", { reads: begun() }));
  expect(await drawnTitles({ includeWishlist: true })).toEqual(["one", "two", "wish"]);
  expect(await drawnTitles({ includeWishlist: false })).toEqual(["one", "two"]);
  expect(await drawnTitles({ includeWishlist: true, collectionKey: "c" })).toEqual(["two"]);
  expect(await drawnTitles({ includeWishlist: true, collectionKey: "empty" })).toEqual(["-"]);
});

test("of a series, the first volume that waits comes, also when another one was drawn", async () => {
  const books = locate(BookRepo);
  const volume = (title: string, seriesNumber: number, more = {}) =>
    books.addNew(new BookModel(title, { seriesKey: "s", seriesNumber, ...more }));
  await volume("1", 1, { reads: begun() });
  await volume("2.5", 2, { seriesNumberDecimal: 0.5 });
  await volume("2", 2);
  await volume("3", 3, { collectionKeys: ["c"] });
  // Only volume 3 lies in collection "c", so it is the one drawn, yet 2 comes back although it is
  // outside the collection. 1 is begun, and 2.5 shares the whole number 2, so the decimal has to
  // count in the order.
  expect(await drawnTitles({ includeWishlist: true, collectionKey: "c" })).toEqual(["2"]);
  // A number below 0 stands for none.
  await volume("loose", -1, { collectionKeys: ["d"] });
  expect(await drawnTitles({ includeWishlist: true, collectionKey: "d" })).toEqual(["loose"]);
  // The loose volume now shares the series key and has the lowest number, but must not be taken
  // for the first volume.
  expect(await drawnTitles({ includeWishlist: true, collectionKey: "c" })).toEqual(["2"]);
});
