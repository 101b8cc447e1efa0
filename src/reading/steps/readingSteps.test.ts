import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { progressValue } from "@/model/books/readingProgress";
import { NoteModel } from "@/model/notes/NoteModel";
import { setDayStartHour } from "@/model/stats/readingDays";
import { settleBook } from "@/model/sync/bookChanges";
import { documentsPath } from "@/platform/FileStore";
import { memoryReading } from "../testing/memoryReading";
import { startTimeOn } from "./chosenTimes";
import { buildReadRecordText } from "./copyReadRecordText";

const START = new Date(2024, 2, 1, 20);
const days = (count: number) => new Date(2024, 2, 1 + count, 20);

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"], now: START });
});

afterEach(() => {
  vi.useRealTimers();
  setDayStartHour(0);
});

async function readTwice() {
  const app = await memoryReading();
  await app.addBook({ totalPage: 300 });
  await app.startReading.call("b");
  await app.read({ page: 300, star: 4, comment: "Good" });
  vi.setSystemTime(days(10));
  await app.startReading.call("b", { totalPage: 280, bookType: "eBook" });
  await app.read({ page: 50 });
  app.events.length = 0;
  return app;
}

test("a book is read again in another form, from its first page", async () => {
  const app = await readTwice();
  const { value } = await app.stored();
  expect(value).toMatchObject({ curPage: 50, totalPage: 280, statusList: ["DONE", "READING"] });
  expect(value.reads.map(({ nth, bookType, totalPage }) => [nth, bookType, totalPage])).toEqual([
    [1, "paperBook", 300],
    [2, "eBook", 280],
  ]);
});

test("what was said of an earlier reading can be changed without moving the present one", async () => {
  const app = await readTwice();
  await app.endReading.call("b", { nth: 1, status: "DONE", star: 3.7, comment: "Fair", isNew: false });
  const { value } = await app.stored();
  expect(value.reads[0]).toMatchObject({ star: 3.5, comment: "Fair", end: START.getTime(), page: 300 });
  expect(value).toMatchObject({ curPage: 50, statusList: ["DONE", "READING"] });
  expect(app.events).toEqual(["update"]);

  await app.endReading.call("b", { nth: 2, status: "GIVE_UP", star: 0, comment: "", isNew: true });
  vi.setSystemTime(days(20));
  await app.startReading.call("b");
  await app.endReading.call("b", { nth: 2, status: "GIVE_UP", star: 2, comment: "Later", isNew: false });
  const givenUp = (await app.stored()).value.reads[1]!;
  expect(givenUp).toMatchObject({ star: 2, comment: "Later", page: 50, end: days(10).getTime() });
  expect(app.events).toEqual(["update", "add", "update"]);
});

test.each(["DONE", "GIVE_UP"] as const)(
  "a reading of long ago that is entered late is the present one until it ends as %s",
  async (status) => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    await app.read({ page: 300 });
    vi.setSystemTime(days(20));
    await app.startReading.call("b", { start: days(-2000).getTime() });
    await app.read({ page: 40 });
    const place = async () => {
      const { value } = await app.stored();
      const elsewhere = settleBook(value.toJson(), { modified: { reads: {} } }, new Set());
      return [value.curPage, value.latestRead()!.status, progressValue(value), elsewhere.cur_page];
    };
    expect(await place()).toEqual([40, "READING", 40, 40]);
    await app.endReading.call("b", { nth: 1, status, star: 0, comment: "", isNew: true });
    expect(await place()).toEqual([300, "DONE", 300, 300]);
    await app.startReading.call("b");
    expect((await app.stored()).value.reads.map(({ nth }) => nth)).toEqual([1, 2, 3]);
  },
);

test("a reading that is finished ends now, unless it had come to its last page before", async () => {
  const app = await memoryReading();
  await app.addBook({ totalPage: 300 });
  const finish = async (nth: number, now: Date) => {
    vi.setSystemTime(now);
    await app.endReading.call("b", { nth, status: "DONE", star: 0, comment: "", isNew: true });
    return new Date((await app.stored()).value.reads[nth - 1]!.end);
  };
  await app.startReading.call("b");
  await app.read({ page: 20, seconds: 600 });
  expect(await finish(1, days(2))).toEqual(days(2));
  expect((await app.stored()).value.curPage).toBe(300);

  await app.startReading.call("b");
  vi.setSystemTime(days(4));
  await app.read({ page: 300, sessionTime: days(3) });
  await app.storage.books.change("b", (book) => book.reads[1]!.reopen(book));
  expect(await finish(2, days(6))).toEqual(days(3));
  expect(await app.endReading.call("b", { nth: 7, status: "DONE", star: 0, comment: "", isNew: true })).toBe(
    false,
  );
});

test("a book of unknown length ends now, or with the session that finishes it", async () => {
  const app = await memoryReading();
  await app.addBook({ totalPage: 0 });
  await app.startReading.call("b");
  await app.read({ page: 120 });
  vi.setSystemTime(days(4));
  await app.endReading.call("b", { nth: 1, status: "DONE", star: 0, comment: "", isNew: true });
  expect((await app.stored()).value.curPage).toBe(120);
  await app.startReading.call("b", { start: days(1).getTime() });
  await app.read({ page: 80, status: "DONE", sessionTime: days(3) });
  expect((await app.stored()).value.reads.map(({ end }) => new Date(end))).toEqual([days(4), days(3)]);
});

test("a paused reading goes on from a chosen day, but not from before its pause", async () => {
  const app = await memoryReading();
  await app.addBook();
  await app.startReading.call("b");
  await app.pauseReading.call("b");
  await app.pauseReading.call("b");
  await app.resumeReading.call("b", days(-1));
  const [read] = (await app.stored()).value.reads;
  expect(read).toMatchObject({ status: "READING" });
  expect(read!.readPauseList.map(({ start, end }) => [start, end])).toEqual([
    [START.getTime(), START.getTime()],
  ]);
});

test("a day that the reader chooses is counted as that day", () => {
  vi.setSystemTime(new Date(2024, 2, 5, 2, 30));
  const yesterday = new Date(2024, 2, 4);
  expect(startTimeOn(new Date(2024, 2, 5))).toBe(Date.now());
  expect(startTimeOn(yesterday)).toBe(new Date(2024, 2, 4, 2, 30).getTime());
  setDayStartHour(4);
  expect(startTimeOn(yesterday)).toBe(new Date(2024, 2, 4, 4).getTime());
});

test("notes belong to the reading that begins, and go with it or move up when one is deleted", async () => {
  const app = await memoryReading();
  await app.addBook({ totalPage: 300 });
  const { notes } = app.storage;
  const picture = `${documentsPath}/verolind_data/images/notes/a.jpg`;
  await app.files.write(picture, "x");
  await notes.addNew(new NoteModel({ bid: "b", images: ["verolind_data/images/notes/a.jpg"] }), {
    key: "first",
  });
  await notes.addNew(new NoteModel({ bid: "other" }), { key: "other" });
  vi.setSystemTime(days(1));
  await app.startReading.call("b");
  await app.read({ page: 300 });
  await notes.addNew(new NoteModel({ bid: "b" }), { key: "second" });
  vi.setSystemTime(days(2));
  await app.startReading.call("b");
  await app.read({ page: 300 });
  await notes.addNew(new NoteModel({ bid: "b" }), { key: "third" });
  await app.startReading.call("b");
  await app.read({ page: 70 });
  const numbers = async () => (await notes.find()).map(({ key, value }) => `${key} ${value.readNth}`).sort();
  expect(await numbers()).toEqual(["first 1", "other 0", "second 2", "third 3"]);

  const seen: string[] = [];
  notes.changes.listen(({ type, record }) => seen.push(`${type} ${record?.key}`));
  await app.deleteReading.call("b", 1);
  expect(await numbers()).toEqual(["other 0", "second 1", "third 2"]);
  expect(seen.sort()).toEqual(["delete first", "update second", "update third"]);
  expect(await app.files.exists(picture)).toBe(false);
  const { value } = await app.stored();
  expect([value.curPage, ...value.reads.map(({ nth }) => nth)]).toEqual([70, 1, 2]);

  await app.deleteReading.call("b", 2);
  expect((await app.stored()).value.curPage).toBe(300);
  await app.deleteReading.call("b", 1);
  expect((await app.stored()).value).toMatchObject({ curPage: 0, statusList: ["NOT_STARTED"] });
});

test("when the latest reading is deleted, the book is back in the form of the one before", async () => {
  const app = await readTwice();
  await app.deleteReading.call("b", 2);
  expect((await app.stored()).value).toMatchObject({ bookType: "paperBook", totalPage: 300, curPage: 300 });
});

test("a book that was finished without a last position is at its end again when a later reading is deleted", async () => {
  const app = await memoryReading();
  await app.addBook({ totalPage: 300 });
  await app.startReading.call("b");
  await app.read({ page: 120 });
  await app.endReading.call("b", { nth: 1, status: "DONE", star: 0, comment: "", isNew: true });
  vi.setSystemTime(days(1));
  await app.startReading.call("b");
  await app.deleteReading.call("b", 2);
  expect((await app.stored()).value.curPage).toBe(300);
});

test("a reading as text", async () => {
  const app = await readTwice();
  const { value: book } = await app.stored();
  const text = (comment: string, nth: number) =>
    buildReadRecordText({ book, reading: book.readingByNumber(nth)!, star: 4.5, comment }, "y-M-d");
  expect(text(" ", 1)).toBe("# Emma\n# 2024-3-1 ~ 2024-3-1\n# 4.5 / 5.0");
  expect(text("Good", 2)).toBe("Good\n\n# Emma\n# 2024-3-11 ~ ?\n# 4.5 / 5.0");
});
