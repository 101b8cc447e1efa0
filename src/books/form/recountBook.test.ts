import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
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
