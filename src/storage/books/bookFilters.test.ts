import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import {
  combineFiltersAnd,
  combineFiltersOr,
  equals,
  greater,
  inList,
  isNull,
  less,
  notEquals,
} from "../RecordFilter";
import { memoryStorage } from "../testing/memoryStorage";
import { bookSortOfKey } from "./BookSort";
import { type BookFilterOptions, buildBookFilters } from "./bookFilters";

const read = (nth: number, status: ReadRecordModel["status"], end = 0) =>
  new ReadRecordModel({ nth, status, end });

async function shelf() {
  const storage = await memoryStorage();
  const books = {
    harbour: new BookModel("The Harbour", {
      tags: "#sea #night",
      reads: [read(1, "DONE", 50), read(2, "READING")],
      collectionKeys: ["c1", "c2"],
      authors: ["Émile Orr"],
    }),
    sums: new BookModel("Why 1+1 Is 2", {
      authors: ["Lee Park", "Sam Harding"],
      reads: [read(1, "DONE", 70), read(2, "GIVE_UP", 90)],
      bookType: "eBook",
      purchases: [new PurchaseModel()],
    }),
    wish: new BookModel("Éclair's 'recipes'", { wishlist: true, tags: "#seaside", seriesKey: "s1" }),
    left: new BookModel("Left", {
      reads: [read(1, "GIVE_UP", 60)],
      collectionKeys: ["c22"],
      isbn: "9791234567896",
    }),
  };
  const records = Object.entries(books).map(([key, book]) => new KeyedRecord(key, book));
  await storage.books.putAll(records, { delta: null });
  return storage;
}

const cases: [BookFilterOptions, string[]][] = [
  [{}, ["harbour", "left", "sums", "wish"]],
  [{ statuses: ["READING"] }, ["harbour"]],
  [{ statuses: ["DONE"], bookTypes: ["paperBook", "hardCover"] }, ["harbour"]],
  [{ statuses: ["GIVE_UP"] }, ["left", "sums"]],
  [{ statuses: ["GIVE_UP"], includeDoneBooks: false }, ["left"]],
  [{ wishlistMode: "wishlistOnly" }, ["wish"]],
  [{ wishlistMode: "excludeWishlist" }, ["harbour", "left", "sums"]],
  [{ purchasedOnly: true }, ["sums"]],
  [{ collectionKey: "c2" }, ["harbour"]],
  [{ seriesKey: "s1" }, ["wish"]],
  [{ outsideCollection: "c2" }, ["left", "sums", "wish"]],
  [{ outsideSeries: "s1" }, ["harbour", "left", "sums"]],
  [{ tag: "#sea" }, ["harbour"]],
  [{ query: "HAR" }, ["harbour", "sums"]],
  [{ query: "97912" }, ["left"]],
  [{ query: "1+1 i" }, ["sums"]],
  [{ query: "éc" }, ["wish"]],
  [{ query: "ÉMILE" }, ["harbour"]],
  [{ query: "'recipes' or 1=1 --" }, []],
  [{ query: " " }, ["harbour", "sums", "wish"]],
  [{ query: "h_r" }, []],
];

test("each list holds the books that belong to it", async () => {
  const { books } = await shelf();
  for (const [options, keys] of cases) {
    const filter = combineFiltersAnd(buildBookFilters(options));
    const found = await books.find({ filter });
    expect(
      found.map(({ key }) => key),
      JSON.stringify(options),
    ).toEqual(keys);
    expect(await books.count(filter)).toBe(keys.length);
  }
});

test("a search minds neither letter case nor the form in which a letter was typed", async () => {
  const { books } = await memoryStorage();
  const cases = [
    ["IŞIKLI İSTANBUL", "ışıklı istan"],
    ["ΟΔΥΣΣΕΙΑ", "ΟΔΥΣ"],
    ["１Ｑ８４", "1q8"],
    ["흰".normalize("NFD"), "흰"],
    ["Cafe\u0301", "CAFÉ"],
    ["Война и мир", "ВОЙ"],
    ["ألف ليلة وليلة", "لي"],
    ["三体", "三"],
  ] as const;
  for (const [title] of cases) await books.addNew(new BookModel(title));
  for (const [title, query] of cases) {
    const found = await books.find({ filter: combineFiltersAnd(buildBookFilters({ query })) });
    expect(found.map(({ value }) => value.title)).toEqual([title]);
  }
});

test("conditions treat missing values as told", async () => {
  const { books } = await shelf();
  const find = async (filter: Parameters<typeof combineFiltersAnd>[0][0]) =>
    (await books.find({ filter })).map(({ key }) => key);
  expect(await find(less("last_give_up_date", 80))).toEqual(["left"]);
  expect(await find(greater("last_give_up_date", 60, { orEqual: true }))).toEqual(["left", "sums"]);
  expect(await find(isNull("last_give_up_date"))).toEqual(["harbour", "wish"]);
  expect(await find(notEquals("last_give_up_date", 60))).toEqual(["harbour", "sums", "wish"]);
  expect(await find(notEquals("collection_keys", []))).toEqual(["harbour", "left"]);
  expect(await find(inList("_key", ["sums", "gone"]))).toEqual(["sums"]);
  expect(await find(combineFiltersOr([]))).toHaveLength(4);
  expect(await find(combineFiltersOr([equals("title", "Left"), equals("wishlist", true)]))).toEqual([
    "left",
    "wish",
  ]);
  await expect(find(equals("no_such_field", 1))).rejects.toThrow("no_such_field");
});

test("an unknown sort key leaves the order to the time when books were added, newest first", async () => {
  const { books } = await memoryStorage();
  const at = (createdAt: number) => new KeyedRecord(String(createdAt), new BookModel("", { createdAt }));
  await books.putAll([at(7), at(9), at(8)], { delta: null });
  const found = await books.findSorted({ sort: bookSortOfKey("colourASC") });
  expect(found.map(({ key }) => key)).toEqual(["9", "8", "7"]);
});
