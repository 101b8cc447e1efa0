import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { recountBook } from "./recountBook";

test("a book that was counted in percent for a while is on its page again", () => {
  const book = new BookModel("Emma", { curPage: 5, totalPage: 19, realTotalPage: 19 });
  recountBook(book, { pageType: "PERCENT", totalPage: 100 });
  recountBook(book, { pageType: "PAGE", totalPage: 19 });
  expect(book.curPage).toBe(5);
});
