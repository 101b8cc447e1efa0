import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { memoryServices } from "@/storage/testing/memoryServices";
import { type DuplicateImportOption, ImportBookSaver } from "./ImportBookSaver";
import type { ImportedBook } from "./ImportRow";

const imported = (
  title: string,
  fields: ImportedBook["fields"] = {},
  collections?: string[],
): ImportedBook => ({
  title,
  fields: { authors: ["Kim", "Lee"], publisher: "Lantern", ...fields },
  collections,
});

async function shelfWith(...books: BookModel[]) {
  const storage = await memoryServices();
  for (const book of books) await storage.books.add(book, { delta: null });
  const saverFor = (option: DuplicateImportOption) => new ImportBookSaver(option);
  const texts = async () =>
    (await storage.books.find()).map(({ value }) => `${value.title}: ${value.description}`);
  return { storage, saverFor, texts };
}

test("a book that is there already, on the shelf or in the file, is found and not added again", async () => {
  const mine = { authors: ["Lee", "Kim"], publisher: "Lantern" };
  const { saverFor, texts, storage } = await shelfWith(
    new BookModel("Tides", { ...mine, description: "older", updatedAt: 1 }),
    new BookModel("Tides", { ...mine, description: "mine", updatedAt: 2 }),
    new BookModel("Tides", { ...mine, publisher: "Other" }),
  );
  const rows = [
    imported(" Tides ", { description: "new" }),
    imported("Maps"),
    imported("Maps", { description: "again" }),
  ];
  const kept = await saverFor("keepExistingData").save(rows);
  expect(kept.map(({ value }) => value.description)).toEqual(["mine", "", ""]);
  expect(await texts()).toEqual(["Tides: older", "Tides: mine", "Tides: ", "Maps: "]);

  const saver = saverFor("overwrite");
  await saver.save(rows);
  await saver.save([imported("Maps", { description: "in the next batch" })]);
  expect(await texts()).toEqual(["Tides: older", "Tides: new", "Tides: ", "Maps: in the next batch"]);
  // The reader's other devices hear of each.
  const told = (await storage.deltas.uploadingDeltas()).map(({ method, data }) => [method, data.title]);
  expect(told).toEqual([
    ["add", "Maps"],
    ["update", undefined],
    ["update", undefined],
    ["update", undefined],
  ]);
});

test("the volumes of a comic stay apart, also when they come again", async () => {
  const { saverFor, storage } = await shelfWith(
    new BookModel("Waves", { authors: ["Kim", "Lee"], publisher: "Lantern", isbn: "979-11-1", curPage: 3 }),
  );
  const file = [
    ...["9791", "9792"].map((isbn) => imported("Waves", { isbn })),
    ...[1, 2, 2].map((seriesNumber) => imported("Sand", { seriesNumber })),
  ];
  for (let times = 0; times < 2; times++) {
    const saved = await saverFor("overwrite").save(file);
    expect(saved.map(({ value }) => value.isbn || value.seriesNumber)).toEqual(["9791", "9792", 1, 2, 2]);
    // The first one was another edition of the reader's own.
    expect(saved[0]!.value.curPage).toBe(3);
    expect((await storage.books.find()).length).toBe(4);
  }
});

test("books of one name but another kind, length or unit stay apart, also when they come again", async () => {
  const { saverFor, storage } = await shelfWith(
    new BookModel("Tides", {
      authors: ["Kim", "Lee"],
      publisher: "Lantern",
      bookType: "audioBook",
      curPage: 3,
    }),
  );
  const heard = { bookType: "audioBook", totalPage: 3600 } as const;
  const file = [{ totalPage: 320 }, { totalPage: 90 }, heard, { ...heard, pageType: "TIME" } as const].map(
    (edition) => imported("Tides", { bookType: "paperBook", pageType: "PAGE", ...edition }),
  );
  const keysOf = async (books: ImportedBook[]) =>
    (await saverFor("overwrite").save(books)).map(({ key }) => key);
  const keys = await keysOf(file);
  expect(new Set(keys).size).toBe(4);
  expect(await keysOf(file.toReversed())).toEqual(keys.toReversed());
  expect(await storage.books.count()).toBe(4);
});

test("each book of a table that this app saved finds itself, or else stays a book of its own", async () => {
  const { saverFor, storage } = await shelfWith();
  const twins = ["7", "8"].map((id) => ({ ...imported("Tides", { description: id }), id }));
  const keysOf = async () => (await saverFor("overwrite").save(twins)).map(({ key }) => key);
  const keys = await keysOf();
  expect(new Set(keys).size).toBe(2);
  expect(await keysOf()).toEqual(keys);
  const saved = keys.map((id) => ({ ...imported("Tides", { bookType: "eBook", seriesNumber: 2 }), id }));
  const again = await saverFor("overwrite").save(saved.toReversed());
  expect(again.map(({ key }) => key)).toEqual(keys.toReversed());
  expect(await storage.books.count()).toBe(2);
});

test("what the file says nothing about stays when a book is overwritten", async () => {
  const own = { image: "verolind_data/images/books/1.jpg", seriesKey: "s", createdAt: 5, curPage: 70 };
  const reads = [new ReadRecordModel({ status: "READING", page: 70 })];
  const { saverFor } = await shelfWith(
    new BookModel("Tides", { authors: ["Kim", "Lee"], publisher: "Lantern", ...own, reads }),
  );
  const saver = saverFor("overwrite");
  const [same] = await saver.save([
    imported("Tides", { image: "", reads: [], curPage: 0, createdAt: 9, totalPage: 0 }),
  ]);
  expect(same!.value).toMatchObject({ ...own, totalPage: 100, statusList: ["READING"] });
  const done = new ReadRecordModel({ status: "DONE", end: Date.UTC(2024, 4, 8), star: 4 });
  const [finished] = await saver.save([imported("Tides", { reads: [done], curPage: 0 })]);
  expect(finished!.value).toMatchObject({ ...own, curPage: 100, statusList: ["DONE"], lastReadDoneStar: 4 });
});

test("a list of pages leaves a book that is counted otherwise in its own unit", async () => {
  const units = { pageType: "PERCENT", totalPage: 100 } as const;
  const reads = [new ReadRecordModel({ status: "READING", page: 50, start: 1, ...units })];
  const { saverFor } = await shelfWith(
    new BookModel("Tides", { authors: ["Kim", "Lee"], publisher: "Lantern", curPage: 50, reads, ...units }),
  );
  const printed = { totalPage: 320, realTotalPage: 320 };
  const saver = saverFor("overwrite");
  const overwriteWith = async (read: Partial<ReadRecordModel>) =>
    (
      await saver.save([
        imported("Tides", { ...printed, reads: [new ReadRecordModel({ ...read, ...printed })] }),
      ])
    )[0]!.value;
  expect(await overwriteWith({ status: "READING" })).toMatchObject({
    ...units,
    realTotalPage: 320,
    curPage: 50,
    reads: [{ ...units, page: 50 }],
  });
  expect(await overwriteWith({ status: "DONE", end: 8, page: 320 })).toMatchObject({
    ...units,
    curPage: 100,
    reads: [{ ...units, page: 100 }],
  });
});

test("the collections of a file are found by name, and made once", async () => {
  const { saverFor, storage } = await shelfWith();
  const attic = await storage.collections.add(new CollectionModel("Attic"), { delta: null });
  const books = await saverFor("overwrite").save([
    imported("One", {}, ["Attic"]),
    imported("Two", {}, ["Cellar", "Attic"]),
    imported("Three", {}, ["Cellar"]),
  ]);
  const collections = await storage.collections.find();
  expect(collections.map(({ value }) => value.name)).toEqual(["Attic", "Cellar"]);
  const cellar = collections[1]!.key;
  expect(books.map(({ value }) => value.collectionKeys)).toEqual([
    [attic.key],
    [cellar, attic.key],
    [cellar],
  ]);
});

test("what was read since a list was brought in stays when the same list comes again", async () => {
  const day = (date: number) => new Date(2026, 2, date, 20).getTime();
  const timer = new ReadTimerLogModel({ elapsedSec: 3600, createdAt: day(9) });
  const position = new PageLogModel({ page: 180, createdAt: day(9) });
  const begun = new ReadRecordModel({ status: "READING", start: day(5) });
  const logs = { readTimerList: [timer], pageLogList: [position] };
  const mine = new ReadRecordModel({ ...begun, ...logs, nth: 2, page: 180 });
  const earlier = new ReadRecordModel({ status: "DONE", start: day(1), end: day(2), star: 5 });
  const names = { authors: ["Kim", "Lee"], publisher: "Lantern" };
  const { storage, saverFor } = await shelfWith(
    new BookModel("Tides", { ...names, totalPage: 300, curPage: 180, reads: [earlier, mine] }),
  );
  const [stored] = await storage.books.find();
  await storage.notes.addNew(new NoteModel({ bid: stored!.key, readNth: 2 }));

  // The list knows one reading, counts it as the first, and tells the day on which it began.
  const listed = new ReadRecordModel({ status: "READING", start: new Date(2026, 2, 5).getTime() });
  const [same] = await saverFor("overwrite").save([imported("Tides", { reads: [listed], curPage: 0 })]);
  expect(same!.value).toMatchObject({
    curPage: 180,
    reads: [
      { nth: 1, star: 5, status: "DONE" },
      { nth: 2, page: 180, start: day(5), readTimerList: [{ elapsedSec: 3600 }] },
    ],
  });
  const numbers = async () => (await storage.notes.find()).map(({ value }) => value.readNth);
  expect(await numbers()).toEqual([2]);

  const longAgo = new ReadRecordModel({ status: "DONE", start: 5, end: 8 });
  await saverFor("overwrite").save([imported("Tides", { reads: [longAgo] })]);
  expect(await numbers()).toEqual([3]);
});

test("two editions of one file stay apart, also when one is the last book of a batch and the other begins the next", async () => {
  const { saverFor, storage } = await shelfWith();
  const saver = saverFor("overwrite");
  for (const isbn of ["9791", "9792"]) await saver.save([imported("Waves", { isbn })]);
  expect(await storage.books.count()).toBe(2);
});
