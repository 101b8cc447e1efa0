import { expect, test } from "vitest";
import { BookModel } from "../books/BookModel";
import { PageLogModel } from "../books/PageLogModel";
import { PurchaseModel } from "../books/PurchaseModel";
import { ReadRecordModel } from "../books/ReadRecordModel";
import { ReadTimerLogModel } from "../books/ReadTimerLogModel";
import { KeyedRecord } from "../KeyedRecord";
import { SettingsModel } from "../settings/SettingsModel";
import { yearReview } from "./yearReview";

const at = (month: number, day = 5, hour = 12) => new Date(2024, month - 1, day, hour).getTime();

function bookOf(title: string, reads: Partial<ReadRecordModel>[], fields: Partial<BookModel> = {}) {
  const done = { status: "DONE", pageType: "PAGE" } as const;
  const all = reads.map((read, index) => new ReadRecordModel({ ...done, nth: index + 1, ...read }));
  return new KeyedRecord(title, new BookModel(title, { ...fields, reads: all }));
}

/** A session in which so many units were read in an hour. */
function timed(amount: number, month: number): Partial<ReadRecordModel> {
  return {
    start: at(month, 1),
    end: at(month),
    readTimerList: [new ReadTimerLogModel({ createdAt: at(month), elapsedSec: 3600 })],
    pageLogList: [new PageLogModel({ createdAt: at(month), page: amount })],
  };
}

function review(books: ReturnType<typeof bookOf>[], { goal = 0, days = [] as string[] } = {}) {
  const readDays = new Set(days);
  const rows = yearReview({ year: 2024, books, goal, readDays, settings: SettingsModel.defaults() });
  // biome-ignore lint/suspicious/noExplicitAny: each kind has its own figures
  return new Map(rows.map((row) => [row.kind, row as any]));
}

test("a year without a finished book has no review, whatever else happened in it", () => {
  const purchases = [new PurchaseModel({ price: 5, purchasedAt: at(1) })];
  const open = bookOf("open", [{ status: "READING", start: at(1) }], { purchases });
  expect(review([open]).size).toBe(0);
  // It was finished in the year after.
  expect(review([bookOf("later", [{ start: at(11), end: at(13) }])]).size).toBe(0);
});

test("one book of unknown length leaves out all that it has no figures for", () => {
  const rows = review([bookOf("a", [{ start: at(1), end: at(2) }])]);
  expect([...rows.keys()]).toEqual(["title", "book_count", "month_with_most_books"]);
});

test("a book that was read twice counts twice, and of equal months and books the later one wins", () => {
  const length = { realTotalPage: 300 };
  const rows = review([
    bookOf(
      "a",
      [
        { start: at(1), end: at(2), ...length },
        { start: at(3), end: at(3), ...length },
      ],
      length,
    ),
    bookOf("b", [{ start: at(2), end: at(4), ...length }], length),
    bookOf("c", [{ start: at(1, 9), end: at(4), realTotalPage: 200 }], { realTotalPage: 200 }),
    bookOf("d", [{ start: at(1, 8), end: at(3), realTotalPage: 200 }], { realTotalPage: 200 }),
    bookOf("in episodes", [{ end: at(2), pageType: "EPISODE", realTotalPage: 800 }], { realTotalPage: 800 }),
  ]);
  expect(rows.get("book_count").count).toBe(6);
  expect(rows.get("total_page").pages).toBe(1300);
  expect(rows.get("book_with_max_pages").book.key).toBe("a");
  expect(rows.get("month_with_most_books").month).toMatchObject({ ordinal: 4, value: 2 });
});

test("speeds are compared in pages, also between books that are read in percent", () => {
  const rows = review([
    bookOf("pages", [timed(40, 2)]),
    bookOf("percent", [{ ...timed(20, 3), pageType: "PERCENT", totalPage: 100, realTotalPage: 400 }]),
    bookOf("unknown length", [{ ...timed(90, 4), pageType: "PERCENT", totalPage: 100 }]),
    bookOf("heard", [{ ...timed(90, 5), bookType: "audioBook" }]),
    bookOf("in episodes", [{ ...timed(6, 6), pageType: "EPISODE" }]),
  ]);
  expect(rows.get("book_with_max_speed").book.key).toBe("percent");
  expect(rows.get("book_with_min_speed").book.key).toBe("pages");
  expect(rows.get("total_time").seconds).toBe(5 * 3600);
  const alone = review([bookOf("only one", [timed(40, 2)])]);
  expect([alone.has("book_with_max_speed"), alone.has("book_with_min_speed")]).toEqual([true, false]);
});

test("favourites, money and days", () => {
  const bought = (price: number, currencyCode: string) =>
    new PurchaseModel({ price, currencyCode, purchasedAt: at(5) });
  const rows = review(
    [
      bookOf("a", [{ start: at(1), end: at(2) }], {
        authors: ["Lee"],
        purchases: [bought(3, "EUR"), bought(4, "USD")],
      }),
      bookOf("b", [{ start: at(1), end: at(2), bookType: "eBook" }], {
        authors: ["Kim", "Lee"],
        purchases: [bought(5, "EUR")],
      }),
    ],
    { days: ["2024-02-28", "2024-02-29", "2024-03-01", "2024-05-05"] },
  );
  expect(rows.get("most_read_author")).toMatchObject({ value: "Lee", count: 2 });
  expect(rows.has("most_read_book_type")).toBe(true);
  expect(rows.get("total_purchase_price").price).toBe("€8.00 + $4.00");
  expect(rows.get("book_with_max_price")).toMatchObject({ book: { key: "a" }, price: "€3.00 + $4.00" });
  expect(rows.get("best_streak")).toMatchObject({ count: 3, firstDay: "2/28", lastDay: "3/1" });
  expect(rows.get("total_read_days").days.size).toBe(4);
  expect(rows.has("rental_count")).toBe(false);
});
