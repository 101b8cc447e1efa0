/*
 * Checks against an in-memory storage how groups are paged, counted and given covers. One test
 * covers collections, where a book can be in several; the other covers series, where the book's
 * number decides the order.
 */
import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { SeriesModel } from "@/model/groups/SeriesModel";
import { bookSortOfKey } from "../books/BookSort";
import { memoryStorage } from "../testing/memoryStorage";
import { CollectionsWithBooksUseCase, SeriesWithBooksUseCase } from "./GroupsWithBooksUseCase";

const bookSort = bookSortOfKey("titleASC");

test("collections come page by page with their count and the covers of their first books", async () => {
  const { collections, books } = await memoryStorage();
  for (const [key, name] of Object.entries({ c1: "Same", c2: "Same", c3: "To lend", c4: "Blue Moon" })) {
    await collections.addNew(new CollectionModel(name), { key });
  }
  // Added out of title order, so the expected covers a, b, c show that sorting took place. The
  // fourth, d, is counted but falls beyond the three covers.
  for (const title of ["d", "b", "c", "a"]) {
    await books.addNew(new BookModel(title, { image: `${title}.jpg`, collectionKeys: ["c2"] }));
  }
  // It raises c2 to five books and is the only one in c3, whose cover is an empty text as the book
  // has no image. The key "gone" belongs to no group and must be passed over.
  await books.addNew(new BookModel("e", { collectionKeys: ["c2", "c3", "gone"] }));
  await books.addNew(new BookModel("f"));

  const withBooks = new CollectionsWithBooksUseCase(collections, books);
  const first = await withBooks.call({ sortKey: "nameAsc", bookSort, limit: 2 });
  const second = await withBooks.call({ sortKey: "nameAsc", bookSort, limit: 2, after: first[1]! });
  // Two collections share a name across the page border: the first page ends with c1, and the
  // second has to go on with c2, neither repeating nor skipping one.
  expect([...first, ...second].map(({ key, bookCount, covers }) => [key, bookCount, ...covers])).toEqual([
    ["c4", 0],
    ["c1", 0],
    ["c2", 5, "a.jpg", "b.jpg", "c.jpg"],
    ["c3", 1, ""],
  ]);
  // Book e is in two collections but counts once, and f is in none: a, b, c, d and e make five.
  expect(await withBooks.countBooks()).toBe(5);
  expect(await withBooks.count("moon")).toBe(1);
  const [found] = await withBooks.call({ text: "MOON", sortKey: "createdDesc", bookSort });
  expect(found!.group.value.name).toBe("Blue Moon");
});

test("the first books of a series are those with the lowest numbers", async () => {
  const { series, books } = await memoryStorage();
  await series.addNew(new SeriesModel("Tides"), { key: "s1" });
  for (const [seriesNumber, seriesNumberDecimal] of [
    [3, 0],
    [2, 0.5],
    [1, 0],
    [2, 0],
  ] as const) {
    // The image spells out the position, 2 and 0.5 giving "2.5", so the covers below show the
    // order directly.
    const image = String(seriesNumber + seriesNumberDecimal);
    await books.addNew(new BookModel("", { seriesKey: "s1", seriesNumber, seriesNumberDecimal, image }));
  }
  await books.addNew(new BookModel(""));
  const withBooks = new SeriesWithBooksUseCase(series, books);
  const ask = (order: string) => withBooks.call({ sortKey: "createdDesc", bookSort: bookSortOfKey(order) });
  // Of 1, 2, 2.5 and 3 the limit of three cuts off the 3 here, and the 1 in the descending order.
  // The book without a series isn't counted.
  expect(await ask("seriesNumberASC")).toMatchObject([{ bookCount: 4, covers: ["1", "2", "2.5"] }]);
  expect(await ask("seriesNumberDESC")).toMatchObject([{ bookCount: 4, covers: ["3", "2.5", "2"] }]);
});
