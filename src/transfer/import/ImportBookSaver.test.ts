import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { memoryServices } from "@/storage/memoryServices";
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
  expect(await storage.deltas.countUploading()).toBe(0);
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
  const done = new ReadRecordModel({ status: "DONE", end: 8, star: 4 });
  const [finished] = await saver.save([imported("Tides", { reads: [done], curPage: 0 })]);
  expect(finished!.value).toMatchObject({ ...own, curPage: 0, statusList: ["DONE"], lastReadDoneStar: 4 });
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
