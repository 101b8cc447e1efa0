/*
 * Checks the steps of `upgradeBook` on models in memory, with the clock held at noon on 2 April
 * 2026 because overdue rentals are judged by today's date.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { RentalModel } from "@/model/books/RentalModel";
import { upgradeBook } from "./upgradeBook";

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 3, 2, 12) }));
afterEach(() => void vi.useRealTimers());

// The timer began at 10,000 and ran 60 seconds, so it ended at 70,000. A position counts from then
// until 30,000 ms later: 100,000 is just in time, 100,001 is not. A position with the timer's own
// time shows that it already carries its end.
test.each([
  ["the position was entered soon after it", 100_000, { createdAt: 70_000, readStartedAt: 10_000 }],
  ["the position was entered too late", 100_001, { createdAt: 10_000, readStartedAt: 0 }],
  ["the position has the same time", 10_000, { createdAt: 10_000, readStartedAt: 0 }],
])("a timed minute that carried its start, when %s", (_, pageLogAt, expected) => {
  const timer = new ReadTimerLogModel({ createdAt: 10_000, elapsedSec: 60, readStartedAt: 0 });
  const read = new ReadRecordModel({
    readTimerList: [timer],
    pageLogList: [new PageLogModel({ createdAt: pageLogAt })],
  });
  const book = new BookModel("", { reads: [read] });
  // Version 10 is past this step, so the same timer can be used again for version 9.
  upgradeBook(book, 10);
  expect(timer.createdAt).toBe(10_000);
  upgradeBook(book, 9);
  expect(timer).toMatchObject(expected);
});

test("readings take their units from the book, and a rental of yesterday counts as returned then", () => {
  const due = (day: number) => new RentalModel({ rentalAt: new Date(2026, 2, day).getTime(), days: 2 });
  const book = new BookModel("", {
    pageType: "PERCENT",
    totalPage: 100,
    reads: [new ReadRecordModel()],
    rentals: [due(30), due(31)],
  });
  upgradeBook(book, 13);
  expect(book.reads[0]).toMatchObject({ pageType: "PERCENT", totalPage: 100 });
  // Two days from 30 March is 1 April, which is over; two days from 31 March is today, which is
  // not overdue yet.
  expect(book.rentals.map((rental) => rental.returnedAt)).toEqual([new Date(2026, 3, 1).getTime(), 0]);
  expect(book.nearestReturnDueDate).toBe(new Date(2026, 3, 2).getTime());
});
