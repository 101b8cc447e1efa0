import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { recountBook } from "./recountBook";

test("a book that was counted in percent for a while is on its page again", () => {
  const book = new BookModel("Emma", { curPage: 5, totalPage: 19, realTotalPage: 19 });
  recountBook(book, { pageType: "PERCENT", totalPage: 100 });
  recountBook(book, { pageType: "PAGE", totalPage: 19 });
  expect(book.curPage).toBe(5);
});

test("a book of unknown length keeps its place when it gets one together with another unit", () => {
  const book = new BookModel("Emma", { curPage: 50, totalPage: 0 });
  recountBook(book, { pageType: "PERCENT", totalPage: 100, realTotalPage: 200 });
  expect(book.curPage).toBe(25);
});

test("a finished book is at its new end, and one half read stays on its page", () => {
  const pages = (status: ReadStatus) => {
    const book = new BookModel("Emma", { curPage: 19, totalPage: 19 });
    book.newRead(status);
    recountBook(book, { totalPage: 25 });
    return [book.curPage, book.latestRead()!.page];
  };
  expect([pages("DONE"), pages("READING")]).toEqual([
    [25, 25],
    [19, 19],
  ]);
});

test.each([
  ["PAGE", 300, "EPISODE", 12, [20, 45, 90, 130, 170]],
  ["PERCENT", 100, "PAGE", 300, [12.5, 37.25]],
  ["TIME", 3600, "PAGE", 7, [500, 1234]],
] as const)(
  "whoever counts %s of %i by %s of %i for a while finds all days as they were",
  (pageType, totalPage, other, otherTotal, pages) => {
    for (const status of ["READING", "DONE"] as const) {
      const book = new BookModel("Emma", { pageType, totalPage });
      const read = book.newRead(status);
      read.end = status === "DONE" ? pages.length : 0;
      read.pageLogList = pages.map(
        (page, index) => new PageLogModel({ page, pageType, createdAt: index + 1 }),
      );
      book.settleReads();
      const before = book.toJson();
      recountBook(book, { pageType: other, totalPage: otherTotal });
      book.settleReads();
      expect([read.page, book.curPage].every(Number.isInteger)).toBe(true);
      recountBook(book, { pageType, totalPage });
      book.settleReads();
      expect(book.toJson()).toEqual(before);
    }
  },
);
