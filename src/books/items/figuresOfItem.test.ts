/*
 * Checks which length is listed for a book of each page type.
 */
import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { figuresOfItem } from "./figuresOfItem";

// Without a table of texts, each text is its key.
test.each<[Partial<BookModel>, string[]]>([
  [{ pageType: "PAGE", totalPage: 90, realTotalPage: 90 }, ["page.pagesFormat"]],
  [{ pageType: "PERCENT", totalPage: 100, realTotalPage: 320 }, ["page.pagesFormat"]],
  [{ pageType: "PERCENT", totalPage: 100 }, []],
  [{ pageType: "EPISODE", totalPage: 12, realTotalPage: 12 }, ["page.episodesFormat"]],
  [{ pageType: "TIME", totalPage: 3661, realTotalPage: 90 }, ["01:01:01"]],
])("the length of a book with %o is %o", (fields, expected) => {
  // The time row reads totalPage, not realTotalPage: 3661 seconds are 1 hour, 1 minute and 1
  // second. The percent row without realTotalPage expects an empty list, as its 100 is no length.
  expect(figuresOfItem(new BookModel("Emma", fields), { showsTotalLength: true }, "y-M-d")).toEqual(expected);
});
