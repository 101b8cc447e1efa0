/*
 * Checks which facts bookInfoOf gives for a row, and with which label, value and colour. The
 * helper builds a book from a few fields and flattens each fact into one line, so that
 * expectations can be written as plain strings. A table covers the rows whose result depends on
 * the book alone; loans have a test of their own, as they are counted from today.
 */
import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { RentalModel } from "@/model/books/RentalModel";
import type { BookInfoRow } from "@/model/settings/settingsOptions";
import { bookInfoOf } from "./bookInfo";

// Without a table of texts, each text is its key.
const info = (row: BookInfoRow, fields: Partial<BookModel>) =>
  bookInfoOf(row, new BookModel("Emma", fields), "y-M-d").map(({ label, value, color }) =>
    [label, value, color].filter(Boolean).join(" | "),
  );

// An empty list means that the row has no cell. 3661 seconds are 1 hour, 1 minute and 1 second,
// hence 01:01:01. A date without a day, or with a day its month lacks, stays as typed. No purchase
// at all gives a dash, but a purchase made with defaults gives nothing.
test.each<[BookInfoRow, Partial<BookModel>, string[]]>([
  ["totalPages", { pageType: "PERCENT" }, []],
  ["totalPages", { pageType: "PERCENT", realTotalPage: 90 }, ["page.totalPage | page.pagesFormat"]],
  ["totalPages", { pageType: "TIME", totalPage: 3661 }, ["page.totalTime | 01:01:01"]],
  [
    "totalPages",
    { pageType: "TIME", totalPage: 60, realTotalPage: 90 },
    ["page.totalPage | page.pagesFormat", "page.totalTime | 00:01:00"],
  ],
  ["isbn", {}, []],
  ["narrators", { narrators: ["Ann", "Bo"] }, ["books.input.info.narrators | Ann, Bo"]],
  ["publicationDate", { publicationDate: "2020/03/07" }, ["books.input.info.publicationDate | 2020-3-7"]],
  ["publicationDate", { publicationDate: "2020/03" }, ["books.input.info.publicationDate | 2020/03"]],
  ["publicationDate", { publicationDate: "2020/02/31" }, ["books.input.info.publicationDate | 2020/02/31"]],
  ["purchase", {}, ["books.purchases.title | -"]],
  ["purchase", { purchases: [new PurchaseModel()] }, []],
])("the row %s of a book with %o says %o", (row, fields, expected) => {
  expect(info(row, fields)).toEqual(expected);
});

test("a loan warns from three days before it is due", () => {
  // Builds a loan of that many days and takes its single fact.
  const dueIn = (days: number) => info("rental", { rentals: [new RentalModel({ days })] })[0];
  const due = "books.rentals.statusOnLoan | books.rentals.bookToReturnIn";
  // Four days left have no colour, so the line ends after the value; three days left are the first
  // with one.
  expect([4, 3].map(dueIn)).toEqual([due, `${due} | #ff5722`]);
  expect(dueIn(0)).toBe("books.rentals.statusOnLoan | books.rentals.bookToReturnToday | #ff5722");
  expect(dueIn(-1)).toBe("books.rentals.statusOnLoan | books.rentals.bookOverdue | #f44336");
  // A returned loan no longer counts, so the row falls back to its title and a dash.
  expect(info("rental", { rentals: [new RentalModel({ returnedAt: 1 })] })).toEqual([
    "books.rentals.title | -",
  ]);
});
