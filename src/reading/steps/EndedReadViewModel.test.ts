import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { KeyedRecord } from "@/model/KeyedRecord";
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
