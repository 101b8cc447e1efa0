import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import type { PageType } from "@/model/books/PageType";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { NoteModel } from "@/model/notes/NoteModel";
import { setDayStartHour } from "@/model/stats/readingDays";
import { memoryReading } from "../testing/memoryReading";
import { readingTimeline, type TimelineEntry, timelineReadLogEntries } from "./timelineEntries";
import { withDateHeaders } from "./withDateHeaders";

/** A moment in May 2024. */
const may = (day: number, hour = 0, minute = 0) => new Date(2024, 4, day, hour, minute);

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"], now: may(1, 20) });
});

afterEach(() => {
  vi.useRealTimers();
  setDayStartHour(0);
});

async function history() {
  const app = await memoryReading();
  const read = async (nth?: number) => {
    const { value } = await app.stored();
    return (nth ? value.readingByNumber(nth) : value.latestRead())!;
  };
  const entries = async (nth?: number) => readingTimeline(await app.stored(), await read(nth));
  return {
    ...app,
    reading: read,
    entries,
    async entry(kind: TimelineEntry["kind"], { nth, at = 0 }: { nth?: number; at?: number } = {}) {
      return (await entries(nth)).filter((entry) => entry.kind === kind).at(at)!;
    },
    /** Reads on at a later time. */
    async readAt(time: Date, changes: Parameters<typeof app.read>[0]) {
      vi.setSystemTime(time);
      await app.read(changes);
    },
  };
}

/** Read on three days with a pause between them, and finished on the last. */
async function finishedBook(pageType: PageType = "PAGE", total = 300) {
  const app = await history();
  await app.addBook({ pageType, totalPage: total });
  await app.startReading.call("b");
  await app.readAt(may(1, 21), { page: total / 4, seconds: 1800 });
  await app.readAt(may(2, 21), { page: total / 2, status: "PAUSE" });
  vi.setSystemTime(may(5, 9));
  await app.resumeReading.call("b");
  await app.readAt(may(6, 22), { page: total, seconds: 3600, star: 4, comment: "Fine" });
  return app;
}

test("a history has everything that happened in the order of time, under its dates", async () => {
  const app = await finishedBook();
  const rows = withDateHeaders(await app.entries());
  expect(rows.map((row) => ("entry" in row ? row.entry.kind : new Date(row.first.time).getDate()))).toEqual([
    ...[1, "start", "session", 2, "session", "pause", 5, "resume", 6, "session", "done"],
  ]);
  expect(new Set(rows.map(({ key }) => key)).size).toBe(rows.length);
});

test.each<[PageType, number]>([
  ["PAGE", 300],
  ["PERCENT", 100],
  ["EPISODE", 12],
  ["TIME", 7200],
])("a history counted by %s is taken back from its end, and the book follows", async (pageType, total) => {
  const app = await finishedBook(pageType, total);
  const deleteLast = async (kind: TimelineEntry["kind"]) => {
    expect(await app.editTimeline.delete(await app.entry(kind, { at: -1 }))).toBe(true);
    const { curPage, statusList, lastReadDoneDate, lastReadDoneStar } = (await app.stored()).value;
    return [curPage / total, ...statusList, lastReadDoneDate, lastReadDoneStar];
  };
  expect(await deleteLast("done")).toEqual([1, "READING", null, null]);
  expect(await app.reading()).toMatchObject({ end: 0, star: 0, comment: "" });
  expect(await deleteLast("session")).toEqual([1 / 2, "READING", null, null]);
  expect(await deleteLast("resume")).toEqual([1 / 2, "PAUSE", null, null]);
  expect(await deleteLast("session")).toEqual([1 / 4, "PAUSE", null, null]);
  expect(await deleteLast("pause")).toEqual([1 / 4, "READING", null, null]);
  expect(await deleteLast("session")).toEqual([0, "READING", null, null]);
  expect((await app.entries()).map(({ kind }) => kind)).toEqual(["start"]);
  expect(await app.editTimeline.delete(await app.entry("start"))).toBe(false);
});

describe("a correction", () => {
  test("of an earlier reading leaves the present one where it is", async () => {
    const app = await finishedBook();
    vi.setSystemTime(may(10, 20));
    await app.startReading.call("b");
    await app.readAt(may(11, 20), { page: 50 });
    app.events.length = 0;

    expect(await app.editTimeline.delete(await app.entry("done", { nth: 1 }))).toBe(false);
    await app.editTimeline.delete(await app.entry("session", { nth: 1, at: -1 }));
    await app.editTimeline.move(await app.entry("done", { nth: 1 }), may(7, 22));
    const { value } = await app.stored();
    expect(value).toMatchObject({ curPage: 50, statusList: ["DONE", "READING"] });
    expect(value.lastReadDoneDate).toBe(may(7, 22).getTime());
    expect(value.reads[0]).toMatchObject({ star: 4, comment: "Fine" });
    expect(app.events).toEqual(["update", "update"]);
  });

  test("of the end of an earlier reading takes the book back into that one, in its form", async () => {
    const app = await finishedBook();
    vi.setSystemTime(may(10, 20));
    const form = { pageType: "PERCENT", totalPage: 100 } as const;
    await app.startReading.call("b", { start: new Date(2018, 4, 5).getTime(), ...form });
    await app.readAt(may(10, 21), { page: 40 });
    await app.endReading.call("b", { nth: 1, status: "DONE", star: 3, comment: "", isNew: true });
    expect((await app.stored()).value).toMatchObject({ curPage: 300, pageType: "PAGE", totalPage: 300 });
    await app.editTimeline.delete(await app.entry("done", { nth: 1 }));
    const { value } = await app.stored();
    expect(value).toMatchObject({ curPage: 40, ...form });
    expect(value.reads.map(({ status }) => status)).toEqual(["READING", "DONE"]);
  });

  test("takes back an end of which nobody knows the day, unless the book was begun again since", async () => {
    const app = await history();
    await app.addBook({ reads: [new ReadRecordModel({ status: "DONE" })] });
    const deleteEnd = async () => app.editTimeline.delete(await app.entry("done", { nth: 1 }));
    const end = { nth: 1, status: "DONE", star: 0, comment: "", isNew: true } as const;
    expect(await deleteEnd()).toBe(true);
    expect((await app.reading()).status).toBe("READING");
    await app.endReading.call("b", end);
    vi.setSystemTime(may(3));
    await app.startReading.call("b");
    await app.endReading.call("b", { ...end, nth: 2 });
    expect(await deleteEnd()).toBe(false);
  });

  test("of something that is gone by now changes nothing", async () => {
    const app = await finishedBook();
    const shown = await Promise.all([app.entry("session"), app.entry("pause"), app.entry("done")]);
    for (const entry of shown) await app.editTimeline.delete(entry);
    const { updatedAt } = (await app.stored()).value;
    vi.setSystemTime(may(8));
    for (const entry of shown) expect(await app.editTimeline.delete(entry)).toBe(false);
    await app.deleteReading.call("b", 1);
    await app.startReading.call("b");
    // The new reading has the number of the one that is gone.
    for (const entry of shown.slice(1)) expect(await app.editTimeline.move(entry, may(3))).toBe(null);
    expect(updatedAt).toBeLessThan(may(8).getTime());
    expect(await app.reading()).toMatchObject({ start: may(8).getTime(), end: 0, readPauseList: [] });
  });

  test("of a start that makes the reading the first one numbers all anew, and notes go with theirs", async () => {
    const app = await finishedBook();
    vi.setSystemTime(may(20));
    await app.startReading.call("b");
    const [late, opened] = [await app.reading(), await app.stored()];
    const notes = [1, 2].map(
      (readNth) => new KeyedRecord(`${readNth}`, new NoteModel({ bid: "b", readNth })),
    );
    for (const note of notes) await app.storage.notes.save(note);
    await app.editTimeline.move(await app.entry("start"), new Date(2020, 1, 1));
    const { value } = await app.stored();
    expect(value.reads.map(({ nth, status }) => [nth, status])).toEqual([
      [1, "READING"],
      [2, "DONE"],
    ]);
    for (const { key } of notes)
      expect((await app.storage.notes.get(key))!.value.readNth).toBe(3 - Number(key));
    // The page of the reading was opened before.
    await app.read({ book: opened, reading: late, page: 40 });
    expect((await app.reading(1)).page).toBe(40);
    expect((await app.stored()).value.curPage).toBe(40);
  });

  test("of an end that was taken back does not end the reading again", async () => {
    const app = await finishedBook();
    await app.editTimeline.delete(await app.entry("done"));
    const late = { nth: 1, status: "DONE", star: 5, comment: "Late", isNew: false } as const;
    expect(await app.endReading.call("b", late)).toBe(false);
    vi.setSystemTime(may(7, 20));
    await app.read({ seconds: 600 });
    expect(await app.reading()).toMatchObject({ status: "READING", star: 0, end: 0 });
  });

  test("of the end of a book that was only marked as finished takes the reader back to the last page", async () => {
    const app = await history();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    await app.read({ page: 120 });
    await app.endReading.call("b", { nth: 1, status: "DONE", star: 0, comment: "", isNew: true });
    const before = (await app.reading()).pageLogList.length;
    await app.read({ reading: await app.reading(), seconds: 600, suppressResult: true });
    expect((await app.reading()).pageLogList).toHaveLength(before);
    await app.editTimeline.delete(await app.entry("done"));
    expect((await app.stored()).value.curPage).toBe(120);

    await app.endReading.call("b", { nth: 1, status: "DONE", star: 0, comment: "", isNew: true });
    vi.setSystemTime(may(2, 20));
    await app.read({ reading: await app.reading(), page: 150, suppressResult: true });
    await app.editTimeline.delete(await app.entry("done"));
    expect((await app.stored()).value.curPage).toBe(150);
  });

  test("of a session that only has its time leaves a position that was never logged", async () => {
    const app = await history();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    await app.storage.books.change("b", (book) => {
      book.curPage = 80;
      book.reads[0]!.page = 80;
    });
    await app.read({ seconds: 600 });
    await app.editTimeline.delete(await app.entry("session"));
    expect((await app.stored()).value.curPage).toBe(80);
  });
});

describe("an event", () => {
  test("stays in the order of its reading, and in the past", async () => {
    const app = await finishedBook();
    const move = async (kind: TimelineEntry["kind"], time: Date) =>
      new Date((await app.editTimeline.move(await app.entry(kind), time))!);
    expect(await move("pause", may(4, 12))).toEqual(may(4, 12));
    expect(await move("pause", may(5, 12))).toEqual(may(5, 9));
    expect(await move("resume", may(4, 12))).toEqual(may(5, 9));
    expect(await move("start", may(6, 12))).toEqual(may(2, 20, 59));
    expect(await move("done", may(6, 23))).toEqual(may(6, 22));
  });

  test("that begins or ends a reading takes along only what would lie outside of it", async () => {
    setDayStartHour(4);
    const app = await history();
    await app.addBook({ totalPage: 300 });
    vi.setSystemTime(may(10, 20));
    await app.startReading.call("b");
    await app.readAt(may(10, 22), { page: 50, seconds: 600 });
    await app.readAt(may(11, 2, 30), { page: 80, seconds: 600 });
    await app.readAt(may(14, 21), { page: 300, seconds: 600 });
    vi.setSystemTime(may(20));
    const sessionsAfter = async (kind: TimelineEntry["kind"], time: Date) => {
      expect(await app.editTimeline.move(await app.entry(kind), time)).toBe(time.getTime());
      const { pageLogList, readTimerList } = await app.reading();
      const times = pageLogList.map((log) => log.createdAt);
      expect(readTimerList.map((log) => log.readStartedAt + 600_000)).toEqual(times);
      return times.map((each) => new Date(each));
    };
    const asRead = [may(10, 22), may(11, 2, 30), may(14, 21)];
    expect(await sessionsAfter("start", may(8, 20))).toEqual(asRead);
    expect(await sessionsAfter("done", may(16, 21))).toEqual(asRead);
    expect(await sessionsAfter("start", may(10, 20))).toEqual(asRead);
    expect(await sessionsAfter("done", may(14, 22))).toEqual(asRead);
    expect(await sessionsAfter("done", may(13, 22))).toEqual([...asRead.slice(0, 2), may(13, 21)]);
    expect(await sessionsAfter("start", may(11, 20))).toEqual([may(11, 22), may(12, 2, 30), may(13, 21)]);
  });

  test("that takes sessions along leaves the reader at the position that was reached last", async () => {
    const app = await history();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    await app.readAt(may(1, 23), { page: 50 });
    await app.readAt(may(2, 21), { page: 100 });
    await app.readAt(may(3, 8), { page: 150 });
    await app.readAt(may(3, 9), { page: 200 });
    await app.endReading.call("b", { nth: 1, status: "GIVE_UP", star: 0, comment: "", isNew: true });
    await app.editTimeline.move(await app.entry("start"), may(2, 20));
    await app.editTimeline.move(await app.entry("giveUp"), may(2, 22));
    const read = await app.reading();
    read.settlePage();
    expect(read.page).toBe(200);
    const inOrder = read.pageLogList.toSorted((a, b) => a.createdAt - b.createdAt);
    expect(inOrder.map(({ page }) => page)).toEqual([50, 100, 150, 200]);
  });
});

test("a session over midnight is shown on both days with its part of the time and of the way", async () => {
  const app = await history();
  await app.addBook({ totalPage: 300 });
  await app.startReading.call("b");
  const session = { page: 90, seconds: 5400, timerStartMillis: may(1, 23).getTime() };
  await app.readAt(may(2, 0, 30), { ...session, sessionTime: may(2, 0, 30) });
  const [book, reading] = [await app.stored(), await app.reading()];
  const partsOf = (day: Date) =>
    timelineReadLogEntries(book, reading, day).map((each) => [each.seconds, each.valueBefore, each.value]);
  expect([may(1, 12), may(2, 12), may(3, 12)].map(partsOf)).toEqual([[[3599, 0, 59]], [[1800, 59, 90]], []]);
  setDayStartHour(4);
  expect([may(1, 12), may(2, 12)].map(partsOf)).toEqual([[[5400, 0, 90]], []]);
});
