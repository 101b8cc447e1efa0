import { expect, test } from "vitest";
import { BookModel } from "./BookModel";
import type { PageType } from "./PageType";
import { ReadRecordModel } from "./ReadRecordModel";
import { progressShare, progressText, progressValue } from "./readingProgress";

const bookAt = (pageType: PageType, page: number, totalPage: number) =>
  new BookModel("Momo", { reads: [new ReadRecordModel({ pageType, page, totalPage })] });

test.each([
  ["PAGE", 80, 320.7, " / 320", " (24%)"],
  ["EPISODE", 300, 1200, " / 1,200", " (25%)"],
  ["TIME", 1800, 3600, " / 01:00:00", " (50%)"],
  ["PERCENT", 30, 100, "", ""],
  ["PAGE", 80, 0, "", ""],
] as const)(
  "beside %s %d of %d stands the total or the percentage",
  (type, page, total, withTotal, percent) => {
    expect(progressText(bookAt(type, page, total), false, "withTotalPage")).toBe(withTotal);
    expect(progressText(bookAt(type, page, total), false, "withPercent")).toBe(percent);
  },
);

test("progress is that of the latest reading, and 0 without one", () => {
  const book = bookAt("PERCENT", 30, 120);
  expect([progressValue(book), progressShare(book)]).toEqual([25, 0.25]);
  book.newRead("READING");
  expect(progressValue(book)).toBe(0);
  expect([progressValue(bookAt("PAGE", 80, 0)), progressShare(bookAt("PAGE", 80, 0))]).toEqual([80, 0]);
  expect(progressText(new BookModel("Momo"), true, "withTotalPage")).toBe("");
});
