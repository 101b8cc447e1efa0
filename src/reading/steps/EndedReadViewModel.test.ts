import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { memoryReading } from "../testing/memoryReading";
import { EndedReadViewModel } from "./EndedReadViewModel";

test("an earlier end is saved only when something else is said of it, a new one always", () => {
  const reading = new ReadRecordModel({ status: "DONE", star: 4 });
  const book = new KeyedRecord("b", new BookModel("Emma", { reads: [reading] }));
  const page = new EndedReadViewModel(book, reading, "DONE", false);
  const after = (change: () => void) => {
    change();
    return page.hasChanges;
  };
  expect(page.hasChanges).toBe(false);
  expect(after(() => page.setStar(3.5))).toBe(true);
  expect(after(() => page.setStar(4))).toBe(false);
  expect(after(() => page.setComment(""))).toBe(false);
  expect(after(() => page.setComment("Fine"))).toBe(true);

  const end = new EndedReadViewModel(book, reading, "DONE", true);
  expect([end.hasChanges, end.hasEntries]).toEqual([true, false]);
});

test("what is said of a reading that is gone by now goes to no other one", async () => {
  const app = await memoryReading();
  const reads = [1, 2].map(
    (nth) => new ReadRecordModel({ nth, status: "DONE", createdAt: nth, end: nth, comment: `${nth}` }),
  );
  await app.addBook({ reads });
  const book = await app.stored();
  const page = new EndedReadViewModel(book, book.value.reads[0]!, "DONE", false);
  page.start();
  page.setComment("A wonder");
  await app.deleteReading.call("b", 1);
  expect(await page.save()).toBe(false);
  expect((await app.stored()).value.reads.map(({ comment }) => comment)).toEqual(["2"]);
});
