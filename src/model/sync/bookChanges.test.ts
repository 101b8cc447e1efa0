import { expect, test } from "vitest";
import { BookModel } from "../books/BookModel";
import { PageLogModel } from "../books/PageLogModel";
import type { PageType } from "../books/PageType";
import { ReadRecordModel } from "../books/ReadRecordModel";
import type { ReadStatus } from "../books/ReadStatus";
import { settleBook } from "./bookChanges";
import { joinRecords } from "./joinRecords";

test("a reading that goes on is the latest one on every device, though nobody knows when it began", () => {
  const reads = [
    new ReadRecordModel({ nth: 1, status: "DONE", start: 5, end: 8, page: 300 }),
    new ReadRecordModel({ nth: 2, status: "READING", page: 50 }),
  ];
  const book = new BookModel("Emma", { totalPage: 300, curPage: 50, reads });
  const elsewhere = settleBook(book.toJson(), { modified: { reads: {} } }, new Set());
  book.settleReads();
  for (const { curPage, reads } of [book, BookModel.fromJson(elsewhere)])
    expect([curPage, ...reads.map(({ status }) => status)]).toEqual([50, "DONE", "READING"]);
});

test("a finished book is at the same page on every device, also when nobody knows how long it is", () => {
  const reads = [new ReadRecordModel({ status: "DONE", start: 5, end: 8, page: 120 })];
  const pageOf = (totalPage: number) => {
    const book = new BookModel("Emma", { totalPage, curPage: 120, reads });
    return settleBook(book.toJson(), { modified: { reads: {} } }, new Set()).cur_page;
  };
  expect([0, 300].map(pageOf)).toEqual([120, 300]);
});

test("each reading stays on its page when another device has finished the one that went on here", () => {
  const bookWith = (status: ReadStatus) => {
    const earlier = new ReadRecordModel({ nth: 1, status: "READING", start: 1, createdAt: 1 });
    const later = new ReadRecordModel({ nth: 2, status, start: 2, createdAt: 2, page: 16 });
    return new BookModel("Emma", { reads: [earlier, later], curPage: status === "DONE" ? 0 : 16 }).toJson();
  };
  const joined = joinRecords(bookWith("READING"), bookWith("DONE"));
  const book = BookModel.fromJson(settleBook(joined, {}, new Set(["reads"])));
  expect([book.curPage, ...book.reads.map(({ page }) => page)]).toEqual([0, 0, 16]);
});

test("a book that another library reads again is counted as it is read there, else as it is here", () => {
  const finished = new ReadRecordModel({ status: "DONE", start: 1, createdAt: 1, page: 300 });
  const unitsBeside = (pageType: PageType, totalPage: number) => {
    const again = new ReadRecordModel({
      nth: 2,
      status: "READING",
      start: 2,
      createdAt: 2,
      pageType,
      totalPage,
      page: 40,
    });
    const theirs = new BookModel("Dune", { pageType, totalPage, reads: [finished, again] });
    const mine = new BookModel("Dune", { totalPage: 320, realTotalPage: 320, reads: [finished] });
    const joined = joinRecords(mine.toJson(), theirs.toJson());
    return [joined.page_type, joined.total_page, joined.real_total_page, joined.cur_page];
  };
  expect(unitsBeside("PERCENT", 100)).toEqual(["PERCENT", 100, 320, 40]);
  expect(unitsBeside("PAGE", 300)).toEqual(["PAGE", 320, 320, 40]);
});

test("what was read in the same reading elsewhere counts in the unit that it has here", () => {
  const bookIn = (pageType: PageType, totalPage: number, ...pages: number[]) => {
    const pageLogList = pages.map(
      (page, index) => new PageLogModel({ createdAt: index + 2, page, pageType }),
    );
    const read = new ReadRecordModel({
      status: "READING",
      start: 1,
      createdAt: 1,
      pageType,
      totalPage,
      pageLogList,
    });
    return new BookModel("Dune", { pageType, totalPage, reads: [read] }).toJson();
  };
  const joined = joinRecords(bookIn("PAGE", 300, 30), bookIn("PERCENT", 100, 10, 60));
  const book = BookModel.fromJson(settleBook(joined, {}, new Set(["reads"])));
  expect([book.curPage, ...book.reads[0]!.pageLogList.map(({ page }) => page)]).toEqual([180, 30, 180]);
});
