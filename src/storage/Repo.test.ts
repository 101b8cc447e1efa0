import { expect, test, vi } from "vitest";
import type { BookEntry } from "@/model/books/BookEntry";
import { BookModel } from "@/model/books/BookModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { BookGroupEntry } from "@/model/groups/BookGroupEntry";
import { KeyedRecord } from "@/model/KeyedRecord";
import { bookSortOfKey, doneBookSortKeys, purchasedBookSortKeys } from "./books/BookSort";
import { memoryStorage } from "./testing/memoryStorage";

/** Few different values, so that every order is full of ties, and some books without any. */
function similarBooks(count: number): BookEntry[] {
  return Array.from({ length: count }, (_, index) => {
    const book = new BookModel(["B", "a", "한", "", "A"][index % 5], {
      createdAt: 1000 + (index % 3),
      realTotalPage: index % 4,
      authors: [["Ann Lee Park", "Zoe"], ["Bo Adams"], []][index % 3]!,
      reads:
        index % 2 ? [new ReadRecordModel({ status: "DONE", star: index % 3, end: 1 + (index % 4) })] : [],
      purchases: index % 7 ? [] : [new PurchaseModel({ price: index % 2, purchasedAt: 5 })],
    });
    book.updatedAt = 2000 + (index % 6);
    return new KeyedRecord(String(index + 100), book);
  });
}

/** What a book is sorted by, told anew here. */
function sortValue(book: BookModel, key: string): number | string | null {
  const ascending = key.endsWith("ASC");
  if (key.startsWith("author")) {
    const names = book.authors.map(
      (name) => ({ "Ann Lee Park": "Park Ann Lee", "Bo Adams": "Adams Bo" })[name] ?? name,
    );
    names.sort();
    return (ascending ? names : names.reverse()).join(",");
  }
  if (key === "doneASC") return book.lastFinishedReadDate ?? Number.MAX_SAFE_INTEGER;
  return book.valueByKey(bookSortOfKey(key).field) as number | string | null;
}

function inOrder(books: BookEntry[], key: string): string[] {
  const direction = key.endsWith("ASC") ? 1 : -1;
  const placeOf = ({ key: bookKey, value }: BookEntry) => [sortValue(value, key), value.createdAt, bookKey];
  const compare = (a: BookEntry, b: BookEntry) => {
    const [placeA, placeB] = [placeOf(a), placeOf(b)];
    const differing = placeA.findIndex((value, index) => value !== placeB[index]);
    const [valueA, valueB] = [placeA[differing] ?? null, placeB[differing] ?? null];
    if (valueA === null || valueB === null) return valueA === null ? -direction : direction;
    return valueA < valueB ? -direction : direction;
  };
  return books.toSorted(compare).map((book) => book.key);
}

test("pages follow each other without a gap or a repeat, in every order", async () => {
  const { books } = await memoryStorage();
  const all = similarBooks(40);
  await books.putAll(all, { delta: null });
  for (const key of new Set([...doneBookSortKeys, ...purchasedBookSortKeys])) {
    const found: string[] = [];
    let after: BookEntry | undefined;
    do {
      const page = await books.findSorted({ sort: bookSortOfKey(key), after, limit: 7 });
      found.push(...page.map((book) => book.key));
      after = page.at(-1);
    } while (after);
    expect(found, key).toEqual(inOrder(all, key));
  }
});

test("the next page begins where the last one ended, though its last book has changed meanwhile", async () => {
  const { books } = await memoryStorage();
  await books.putAll(similarBooks(9), { delta: null });
  const sort = bookSortOfKey("updatedDESC");
  const first = await books.findSorted({ sort, limit: 4 });
  const rest = (await books.findSorted({ sort })).slice(4).map((book) => book.key);
  first[3]!.value.updatedAt = 9999;
  await books.update(first[3]!, { delta: null });
  const next = await books.findSorted({ sort, after: first[3], limit: 9 });
  expect(next.map((book) => book.key)).toEqual(rest);
});

test("a record is brought in order where it is stored, and left as it is where it only tells a place", async () => {
  const { books } = await memoryStorage();
  const purchases = [9, 5].map((createdAt) => new PurchaseModel({ createdAt }));
  const book = new KeyedRecord("1", new BookModel("Emma", { purchases }));
  const times = () => book.value.purchases.map(({ createdAt }) => createdAt);
  await books.findSorted({ sort: bookSortOfKey("titleASC"), after: book, limit: 1 });
  expect(times()).toEqual([9, 5]);
  await books.putAll([book], { delta: null });
  expect(times()).toEqual([5, 9]);
});

test("a record that can't be read is reported and left out, and stays as it is", async () => {
  const reported = vi.spyOn(console, "error").mockImplementation(() => {});
  const { books, main } = await memoryStorage();
  await books.putAll(similarBooks(5), { delta: null });
  const db = await main.database();
  const odd = '{"title":["no text"]}';
  await db.write([{ sql: "update books set value = ? where key in ('101', '104')", params: [odd] }]);

  expect((await books.find({ limit: 2 })).map((book) => book.key)).toEqual(["100", "102"]);
  expect((await books.find({ limit: 4 })).map((book) => book.key)).toEqual(["100", "102", "103"]);
  expect(reported).toHaveBeenCalledWith(expect.stringContaining("101"), expect.any(TypeError));
  await expect(books.get("101")).rejects.toThrow("title");
  expect(await db.query("select value from books where key = '101'")).toEqual([[odd]]);

  await db.write([{ sql: `update books set value = '{"purchases":[{}]}' where key = '100'` }]);
  expect(await books.readPurchases()).toEqual([]);
  reported.mockRestore();
});

test("new keys rise, are free, and follow the greatest one there is", async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: 1_700_000_000_000 });
  const { books } = await memoryStorage();
  const add = async () => (await books.addNew(new BookModel("New"))).key;
  expect([await add(), await add()]).toEqual(["1700000000000000", "1700000000000001"]);
  expect(new Set(await Promise.all([add(), add(), add()])).size).toBe(3);
  await books.addNew(new BookModel("From another device"), { key: "1800000000000000" });
  expect(await add()).toBe("1800000000000001");
  expect(await books.count()).toBe(7);
  vi.useRealTimers();
});

test("changes are announced once they are stored, unless the writer wants silence", async () => {
  const { books, tags } = await memoryStorage();
  const heard: string[] = [];
  books.changes.listen(({ type, record }) => heard.push(`${type} ${record?.key ?? "all"}`));
  const [first, second] = similarBooks(2);
  await books.putAll([first!, second!], { delta: null });
  await books.delete(first!, { delta: null });
  await books.putAll([first!], { delta: null, notify: false });
  await books.clear();
  await expect(books.update(new KeyedRecord("", first!.value), { delta: null })).rejects.toThrow(
    "You need a key! (301)",
  );
  expect(heard).toEqual(["update 100", "update 101", "delete 100", "clear all"]);

  const heardOfTags: unknown[] = [];
  tags.changes.listen(({ type, record }) => heardOfTags.push([type, record?.key, record?.value.name]));
  await tags.replaceAll([new BookGroupEntry("#a"), new BookGroupEntry("#b")]);
  const [a, b] = await tags.find();
  await tags.delete(b!);
  await tags.replaceAll([new BookGroupEntry("#c")], { notify: false });
  await tags.update(a!, { notify: false });
  expect(heardOfTags).toEqual([
    ["clear", undefined, undefined],
    ["add", 1, "#a"],
    ["add", 2, "#b"],
    ["delete", 2, "#b"],
  ]);
  expect((await tags.find()).map(({ key, value }) => [key, value.name])).toEqual([[3, "#c"]]);
});
