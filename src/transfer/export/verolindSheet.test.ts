import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { RentalModel } from "@/model/books/RentalModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { ImportTable } from "../import/ImportTable";
import { readImportedBooks } from "../import/readImportedBooks";
import { verolindTable } from "../import/sources/verolindTable";
import { verolindSheet } from "./verolindSheet";

const day = (text: string) => new Date(`${text}T00:00`).getTime();
const at = (createdAt: number) => ({ createdAt, updatedAt: createdAt });

test("the books of a table that was exported are the same again", () => {
  const book = new BookModel("Tides, and more", {
    authors: ["King, Jr.", "Lee; Son \\", "Park"],
    publisher: "Lantern",
    isbn: "9791234567896",
    tags: "#sea #salt",
    image: "https://a.org/1.jpg",
    description: 'A "long"\nstory',
    bookType: "audioBook",
    language: "en",
    pageType: "PERCENT",
    totalPage: 100,
    realTotalPage: 320,
    curPage: 12.5,
    wishlist: true,
    translators: ["Kim"],
    publicationDate: "2020/05",
    seriesNumber: 2,
    seriesNumberDecimal: 0.5,
    reads: [
      new ReadRecordModel({
        nth: 1,
        status: "DONE",
        start: day("2023-01-05"),
        end: day("2023-02-10"),
        star: 4.5,
        comment: "I <3 it",
        ...units(100),
      }),
      new ReadRecordModel({ nth: 2, status: "READING", start: day("2024-01-05"), ...units(12.5) }),
    ],
    purchases: [1, 2, 3].map(
      (price) => new PurchaseModel({ price, currencyCode: "EUR", purchasedAt: day("2022-12-24") }),
    ),
    rentals: [new RentalModel({ from: "Ann", days: 14, rentalAt: day("2023-01-01") })],
    ...at(1),
  });
  const plain = new BookModel("Maps", { ...at(1), totalPage: 0, image: "verolind_data/images/books/1.jpg" });
  const twins = (["DONE", "READING"] as const).map(
    (status) => new BookModel("Twins", { ...at(1), reads: [new ReadRecordModel({ status })], totalPage: 0 }),
  );

  const volumes = [1, 2].map(
    (seriesNumber) => new BookModel("Waves", { ...at(1), seriesNumber, totalPage: 0 }),
  );
  const shelf = [book, plain, ...twins, ...volumes];
  expect(savedAndRead(shelf)).toEqual(shelf.map(withoutTimes));
});

test("tables of older versions, which have no ids, tell books of one name by their kind and length", () => {
  const heard = { bookType: "audioBook", pageType: "TIME", totalPage: 3600, realTotalPage: 0 } as const;
  const shelf = [{ totalPage: 320 }, { totalPage: 0 }, heard].map(
    (length) => new BookModel("Tides", { ...at(1), ...length }),
  );
  expect(savedAndRead(shelf, { hasIds: false })).toEqual(shelf.map(withoutTimes));
});

function savedAndRead(shelf: readonly BookModel[], { hasIds = true } = {}) {
  const entries = shelf.map((value, index) => new KeyedRecord(`${index}`, value));
  const { rows } = verolindSheet(entries, { collections: new Map(), series: new Map() });
  const table = new ImportTable(
    rows.map((row) => Array.from(row, (cell) => cell ?? "")),
    { ...verolindTable.columns, ...(hasIds && verolindTable.newerColumns) },
  );
  const { books } = readImportedBooks(table, verolindTable, {
    bookTypes: new Map(Object.entries(verolindTable.bookTypes!)),
    statuses: new Map<string, ReadStatus>(Object.entries(verolindTable.statuses!)),
    dateFormat: "slash_yyyyMMdd",
    covers: new Map([["books/1.jpg", "verolind_data/images/books/1.jpg"]]),
  });
  return books.map(({ title, fields }) => withoutTimes(new BookModel(title, { ...fields, ...at(1) })));
}

function units(page: number) {
  return { bookType: "audioBook", pageType: "PERCENT", totalPage: 100, realTotalPage: 320, page } as const;
}

/** When its parts were entered is not in the table. */
function withoutTimes(book: BookModel) {
  const text = JSON.stringify(book.toJson(), (key, value) =>
    /^(created|updated)_at$/.test(key) ? undefined : value,
  );
  return JSON.parse(text);
}
