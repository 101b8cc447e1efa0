import { expect, test } from "vitest";
import { BookModel } from "./BookModel";
import { PageLogModel } from "./PageLogModel";
import { ReadPauseModel } from "./ReadPauseModel";
import { ReadRecordModel } from "./ReadRecordModel";
import { ReadTimerLogModel } from "./ReadTimerLogModel";

test("a reading has a number from 1 and a star in halves, whatever was stored", () => {
  expect(ReadRecordModel.fromJson({ nth: 0, star: 3.7 })).toMatchObject({ nth: 1, star: 3.5 });
  expect(ReadRecordModel.fromJson({ star: "5" }).star).toBe(0);
  expect(() => ReadRecordModel.fromJson({ page_log_list: [3] })).toThrow(TypeError);
});

test("a timed stretch without a start ended when it was saved", () => {
  const map = { created_at: 1_000_000, elapsed_sec: 60 };
  expect(ReadTimerLogModel.fromJson(map).readStartedAt).toBe(940_000);
  expect(ReadTimerLogModel.fromJson({ ...map, read_started_at: 5 }).readStartedAt).toBe(5);
  expect(new ReadTimerLogModel({ createdAt: 1_000_000, elapsedSec: 60 }).readStartedAt).toBe(940_000);
});

test("a paused reading that is made has a pause; making it changes no list of another reading", () => {
  const reading = new ReadRecordModel({ status: "READING", start: 5 });
  const paused = reading.copyWith({ status: "PAUSE" });
  expect(paused).toMatchObject({ start: 5, readPauseList: [{ start: 0, end: 0 }] });
  expect(reading.readPauseList).toEqual([]);
  expect(reading.copyWith({ end: 9 })).toMatchObject({ status: "READING", end: 9 });
  expect(ReadRecordModel.fromJson({ status: "PAUSE" }).readPauseList).toEqual([]);
});

test("pausing opens a pause, and ending the last pause goes on reading", () => {
  const book = new BookModel("Momo");
  const reading = book.newRead("READING", 5);
  reading.pause(book, new Date(50));
  expect(book.statusList).toEqual(["PAUSE"]);
  expect(reading.readPauseList).toMatchObject([{ start: 50, end: 0 }]);

  const pauses = [1, 2].map((createdAt) => new ReadPauseModel({ createdAt, start: createdAt * 10 }));
  reading.readPauseList = [...pauses];
  reading.replacePause(new ReadPauseModel({ createdAt: 3 }), 99);
  expect(reading.readPauseList).toEqual(pauses);
  reading.replacePause(pauses[0]!, 15);
  expect(reading).toMatchObject({ status: "PAUSE", readPauseList: [{ start: 10, end: 15 }, { end: 0 }] });
  reading.replacePause(pauses[1]!, 25);
  expect(reading).toMatchObject({ status: "READING", readPauseList: [{}, { start: 20, end: 25 }] });
  reading.replacePause(reading.readPauseList[1]!, 0);
  expect(reading.status).toBe("PAUSE");
});

test("pauses lie one after the other, in whatever order they are entered and deleted", () => {
  const book = new BookModel("Momo");
  const reading = book.newRead("READING", 50);
  reading.pause(book, new Date(20));
  reading.replacePause(reading.readPauseList[0]!, 90);
  reading.pause(book, new Date(60));
  expect(reading.readPauseList.map(({ start, end }) => [start, end])).toEqual([
    [50, 90],
    [90, 0],
  ]);
  reading.replacePause(reading.readPauseList[1]!, 95);
  reading.replacePause(reading.readPauseList[0]!, 0);
  reading.removePause(reading.readPauseList[1]!);
  expect(reading.status).toBe("PAUSE");
  reading.removePause(reading.readPauseList[0]!);
  expect(reading.status).toBe("READING");
});

test("a reading that went on after a pause does not end before it, though no position was noted since", () => {
  const book = new BookModel("Momo");
  const reading = book.newRead("READING", 10);
  reading.pageLogList = [new PageLogModel({ createdAt: 20, page: book.totalPage })];
  reading.pause(book, new Date(30));
  reading.replacePause(reading.readPauseList[0]!, 40);
  reading.finish(book, { star: 0, comment: "" }, true);
  expect(book.reads[0]!.end).toBe(40);
});

test("a reading does not end before its start when the clock was set back", () => {
  const book = new BookModel("Momo");
  const tomorrow = Date.now() + 86_400_000;
  const ending = { star: 0, comment: "" };
  book.newRead("READING", tomorrow).giveUp(book, ending, true);
  book.newRead("READING", tomorrow).finish(book, ending, true);
  expect(book.reads.map(({ end }) => end)).toEqual([tomorrow, tomorrow]);
});

test("an ended reading is where its positions say, those behind its end only where there are no others", () => {
  const pageOf = (...times: number[]) => {
    const pageLogList = times.map((createdAt) => new PageLogModel({ createdAt, page: createdAt * 10 }));
    const read = new ReadRecordModel({ status: "GIVE_UP", start: 1, end: 5, page: 33, pageLogList });
    read.settlePage();
    return read.page;
  };
  expect([pageOf(), pageOf(2, 4, 7), pageOf(9, 7)]).toEqual([33, 40, 70]);
});

test("who gives up a reading beside a later one stays where he was in both", () => {
  const reads = [1, 2].map(
    (nth) => new ReadRecordModel({ nth, status: "READING", start: nth, page: nth * 100 }),
  );
  const book = new BookModel("Emma", { curPage: 200, reads });
  reads[0]!.giveUp(book, { star: 0, comment: "" }, true);
  expect([book.curPage, ...book.reads.map(({ page }) => page)]).toEqual([200, 100, 200]);
});

test("an earlier reading that is finished, or taken up again, leaves the reader where the latest one is", () => {
  const book = new BookModel("Emma", { totalPage: 300 });
  const earlier = book.newRead("READING");
  book.newRead("READING");
  earlier.finish(book, { star: 0, comment: "" }, true);
  expect(book.curPage).toBe(0);
  earlier.page = 40;
  earlier.reopen(book);
  expect(book.curPage).toBe(0);
});
