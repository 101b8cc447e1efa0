import { expect, test } from "vitest";
import { BookModel } from "../books/BookModel";
import { PageLogModel } from "../books/PageLogModel";
import { ReadRecordModel } from "../books/ReadRecordModel";
import { KeyedRecord } from "../KeyedRecord";
import { goalRatioOfDay } from "./dailyGoal";
import { GoalModel } from "./GoalModel";

test("a day keeps its ring when the book is read again in another unit", () => {
  const day = new Date(2026, 2, 6, 18);
  const start = day.getTime();
  const inPages = { pageType: "PAGE", totalPage: 300, realTotalPage: 300 } as const;
  const pageLogList = [new PageLogModel({ createdAt: start + 1, page: 15 })];
  const read = new ReadRecordModel({ status: "DONE", start, end: start + 2, ...inPages, pageLogList });
  const book = new BookModel("Emma", { ...inPages, reads: [read] });
  const ringOf = (condition: "page" | "percent", goal: number) =>
    goalRatioOfDay(
      new KeyedRecord("", new GoalModel({ condition, goal })),
      [new KeyedRecord("b", book)],
      day,
      [book.bookType],
    );
  const rings = () => [ringOf("page", 30), ringOf("percent", 10)];
  expect(rings()).toEqual([0.5, 0.5]);
  Object.assign(book, { pageType: "PERCENT", totalPage: 100 }).newRead("READING", start + 86_400_000);
  expect(rings()).toEqual([0.5, 0.5]);
});
