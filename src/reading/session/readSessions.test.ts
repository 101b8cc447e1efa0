import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import type { PageType } from "@/model/books/PageType";
import { progressGainOfDay } from "@/model/stats/dayProgress";
import { readingDayKey, setDayStartHour } from "@/model/stats/readingDays";
import { readLogEntries } from "@/model/stats/readLogEntries";
import { secondsInDay } from "@/model/stats/timerLogDays";
import type { DatabaseFiles } from "@/platform/database";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { memoryReading } from "../testing/memoryReading";
import { ReadSessionState } from "./ReadSessionState";

const START = new Date(2024, 2, 1, 20);
const minutes = (count: number) => new Date(START.getTime() + count * 60_000);

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"], now: START });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
  setDayStartHour(0);
});

const timer = {
  bookKey: "b",
  initialStartTime: START.getTime(),
  startTime: 0,
  elapsedTime: 1_800_000,
  countdown: 0,
  countdownStart: 0,
  countdownElapsed: 0,
  isPlaying: false,
};

test.each<[PageType, number, number[]]>([
  ["PAGE", 300, [120, 300]],
  ["PERCENT", 100, [37.25, 100]],
  ["EPISODE", 12, [5, 12]],
  ["TIME", 7200, [1800, 7200]],
])("a book counted by %s is read to its end in sessions", async (pageType, totalPage, pages) => {
  const app = await memoryReading();
  await app.addBook({ pageType, totalPage, bookType: "audioBook" });
  await app.startReading.call("b");
  const seen: unknown[] = [];
  for (const [index, page] of pages.entries()) {
    vi.setSystemTime(minutes(60 * (index + 1)));
    await app.read({ page, seconds: 1800, star: 3.7, comment: "Lovely" });
    const { curPage, statusList } = (await app.stored()).value;
    seen.push([curPage, ...statusList]);
  }
  expect(seen).toEqual([
    [pages[0], "READING"],
    [totalPage, "DONE"],
  ]);
  const [read] = (await app.stored()).value.reads;
  expect(read).toMatchObject({ end: minutes(120).getTime(), star: 3.5, comment: "Lovely", page: totalPage });
  expect(readLogEntries(read!).map(({ timerLog, pageLog }) => [timerLog?.elapsedSec, pageLog?.page])).toEqual(
    pages.map((page) => [1800, page]),
  );
  const everySession = ["readSessionSaved", "session"];
  expect(app.events).toEqual([...everySession, ...everySession, "add", "bookDone"]);
  expect(await app.storage.tempBook.load()).toEqual([]);
});

describe("a session", () => {
  test("without anything new stores nothing, but ends its timer", async () => {
    const app = await memoryReading();
    await app.addBook();
    await app.startReading.call("b");
    await app.storage.timerRecord.save(timer);
    const { updatedAt } = (await app.stored()).value;
    vi.setSystemTime(minutes(5));
    expect(await app.read({})).toBe(true);
    expect(await app.storage.timerRecord.load()).toEqual(timer);
    expect(await app.read({ timerStartMillis: 1 })).toBe(true);
    expect(await app.storage.timerRecord.load()).toBeNull();
    expect((await app.stored()).value.updatedAt).toBe(updatedAt);
    expect(app.events).toEqual([]);
  });

  test("does not finish a book of unknown length, nor one that stands at its end already", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 0 });
    await app.startReading.call("b");
    await app.read({ seconds: 600 });
    await app.read({ seconds: 600, page: 40 });
    expect((await app.stored()).value).toMatchObject({ curPage: 40, statusList: ["READING"] });

    await app.startReading.call("b", { totalPage: 100 });
    await app.read({ page: 100, status: "READING" });
    await app.storage.books.change("b", (book) => {
      const read = book.latestRead()!;
      read.status = "READING";
      book.replaceRead(read);
    });
    vi.setSystemTime(minutes(5));
    await app.read({ seconds: 600 });
    expect((await app.stored()).value.latestRead()!.status).toBe("READING");
  });

  test("goes by the unit of its own reading while a later one rests", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    await app.read({ page: 150 });
    await app.startReading.call("b", { pageType: "PERCENT", totalPage: 100 });
    await app.pauseReading.call("b");
    await app.read({ seconds: 600 });
    expect((await app.stored()).value.reads.map(({ status }) => status)).toEqual(["READING", "PAUSE"]);
  });

  test("goes on from its reading's place, also where an older app has left the book at its end", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    await app.read({ page: 40 });
    await app.storage.books.change("b", (book) => void Object.assign(book, { curPage: 300 }));
    expect(ReadSessionState.init(await app.stored(), 0).page).toBe(40);
  });

  test("can pause or give up its reading", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    await app.read({ status: "PAUSE", page: 20 });
    expect((await app.stored()).value.reads[0]).toMatchObject({ status: "PAUSE", page: 20 });
    await app.resumeReading.call("b");
    vi.setSystemTime(minutes(5));
    await app.read({ status: "GIVE_UP", page: 30, star: 1, comment: "Too long" });
    expect((await app.stored()).value.reads[0]).toMatchObject({
      status: "GIVE_UP",
      page: 30,
      star: 1,
      comment: "Too long",
      end: minutes(5).getTime(),
    });
    expect(app.events).toEqual(["readSessionSaved", "session", "readSessionSaved", "session", "add"]);
  });

  test.each(["DONE", "GIVE_UP", "PAUSE"] as const)(
    "added to a reading that is %s leaves what was said of it",
    async (status) => {
      const app = await memoryReading();
      await app.addBook({ totalPage: 300 });
      await app.startReading.call("b");
      await app.read({ status, page: status === "DONE" ? 300 : 200, star: 4, comment: "Fine" });
      const before = (await app.stored()).value;
      const [reading] = before.reads;
      app.events.length = 0;

      vi.setSystemTime(minutes(60));
      await app.read({ reading, seconds: 600, page: 100, sessionTime: minutes(-60), suppressResult: true });
      const after = (await app.stored()).value;
      const { pageLogList, readTimerList, ...rest } = after.reads[0]!;
      expect(pageLogList.map(({ page }) => page)).toContain(100);
      expect(readTimerList).toHaveLength(1);
      expect({ ...reading, ...rest }).toEqual({ ...reading, updatedAt: rest.updatedAt });
      expect(after.curPage).toBe(before.curPage);
      expect(app.events).toEqual(["session"]);
    },
  );

  test("of an earlier day does not take the reader back, and two at the same minute stay apart", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b", { start: minutes(-9000).getTime() });
    await app.read({ page: 100 });
    await app.read({ page: 50, seconds: 60, sessionTime: minutes(-3000) });
    await app.read({ page: 60, seconds: 60, sessionTime: minutes(-3000) });
    const { value } = await app.stored();
    expect([value.curPage, value.reads[0]!.page]).toEqual([100, 100]);
    expect(new Set(value.reads[0]!.pageLogList.map(({ createdAt }) => createdAt)).size).toBe(3);
  });

  test("after the clock was set back is still the latest", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b", { start: minutes(-9000).getTime() });
    await app.read({ page: 100 });
    vi.setSystemTime(minutes(-180));
    await app.read({ page: 120 });
    expect((await app.stored()).value.curPage).toBe(120);
  });

  test("that only has its time leaves the position where another device has moved it", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    await app.read({ page: 50 });
    const session = ReadSessionState.init(await app.stored(), 600);
    await app.read({ page: 80 });
    await app.saveSession.call(session);
    const { value } = await app.stored();
    expect([value.curPage, value.reads[0]!.readTimerList.length]).toEqual([80, 1]);
  });

  describe("on a clock that", () => {
    const DAY = 24 * 60;
    /** Evenings of reading, then a session on another clock, then one on the right clock; each with its day and page. */
    const readOn = async (evenings: number[], clock: number, now: number) => {
      const app = await memoryReading();
      await app.addBook({ totalPage: 300 });
      await app.startReading.call("b");
      const pages: number[] = [];
      for (const [index, time] of [...evenings, clock, now].entries()) {
        vi.setSystemTime(minutes(time));
        const timerStartMillis = Date.now() - 60_000;
        await app.read({ page: 10 * (index + 1), seconds: 60, timerStartMillis });
        pages.push((await app.stored()).value.curPage);
      }
      const [read] = (await app.stored()).value.reads;
      const days = readLogEntries(read!).map(({ time, pageLog, timerLog }) => {
        expect(timerLog!.readStartedAt).toBe(time - 60_000);
        return [Math.floor((time - START.getTime()) / (DAY * 60_000)), pageLog!.page];
      });
      return { pages, days };
    };

    test.each([
      { behind: "some days", clock: 2 * DAY + 9 },
      { behind: "a day and an evening", clock: 3 * DAY + 9 },
      { behind: "years", clock: -2000 * DAY },
    ])("is behind by $behind leaves all others on their days, and counts after them", async ({ clock }) => {
      const { pages, days } = await readOn([DAY, 2 * DAY, 3 * DAY, 4 * DAY], clock, 5 * DAY);
      expect(pages).toEqual([10, 20, 30, 40, 50, 60]);
      expect(days).toEqual([1, 2, 3, 4, 4, 5].map((day, index) => [day, pages[index]]));
    });

    test("was a year ahead does not keep what follows on its day", async () => {
      const { pages, days } = await readOn([DAY], 365 * DAY, 2 * DAY);
      expect(pages).toEqual([10, 20, 30]);
      expect(days).toEqual([1, 1, 2].map((day, index) => [day, pages[index]]));
    });
  });

  test("that took longer than its timer ran began before the timer, and does not end in the future", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    vi.setSystemTime(minutes(30));
    await app.read({ seconds: 3600, timerStartMillis: START.getTime() });
    expect((await app.stored()).value.reads[0]!.readTimerList[0]!.readStartedAt).toBe(minutes(-30).getTime());
  });

  test("that was given up for lost is not saved after all, beside the one of the next try", async () => {
    vi.useFakeTimers({ toFake: ["Date", "setTimeout", "clearTimeout"], now: START });
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    let finish = () => {};
    const longWork = app.storage.books.change(
      "b",
      () =>
        new Promise<void>((resolve) => {
          finish = resolve;
        }),
    );
    const first = expect(app.read({ page: 50, seconds: 600 })).rejects.toThrow("timed out");
    await vi.advanceTimersByTimeAsync(5000);
    await first;
    const next = app.read({ page: 50, seconds: 600 });
    finish();
    await longWork;
    await next;
    expect((await app.stored()).value.reads[0]!.readTimerList).toHaveLength(1);
  });

  test("whose book is not being read any more keeps its timer, and can go to the last reading", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    await app.storage.timerRecord.save(timer);
    await app.pauseReading.call("b");
    const session = ReadSessionState.init(await app.stored(), 1800, { timerStartMillis: START.getTime() });
    expect(await app.saveSession.call(session)).toBe(false);
    expect(await app.storage.timerRecord.load()).toEqual(timer);

    const reading = (await app.stored()).value.latestRead();
    expect(await app.saveSession.call({ ...session, reading })).toBe(true);
    expect((await app.stored()).value.reads[0]!.readTimerList).toHaveLength(1);
    expect(await app.storage.timerRecord.load()).toBeNull();
  });

  test("that is edited moves with its time, and the position follows", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    await app.read({ page: 50, seconds: 600 });
    vi.setSystemTime(minutes(60));
    await app.read({ page: 80, seconds: 600 });
    const book = await app.stored();
    const reading = book.value.reads[0]!;
    const session = ReadSessionState.forEntry(book, reading, readLogEntries(reading)[1]!);
    await app.saveSession.call({ ...session, page: 70, seconds: 300 });
    expect((await app.stored()).value.curPage).toBe(70);
    await app.saveSession.call({ ...session, page: 70, seconds: 300, sessionTime: minutes(-60) });
    const { value } = await app.stored();
    expect(value.curPage).toBe(50);
    expect(value.reads[0]!.readTimerList[0]).toMatchObject({
      createdAt: minutes(-60).getTime(),
      readStartedAt: minutes(-65).getTime(),
      elapsedSec: 300,
    });
    expect(await app.saveSession.call({ ...session, page: 90 })).toBe(false);
    expect((await app.stored()).value.curPage).toBe(50);
  });
});

describe("a session over midnight", () => {
  const saved = async (start: Date, end: Date) => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b", { start: start.getTime() });
    const seconds = (end.getTime() - start.getTime()) / 1000;
    await app.read({ page: 90, seconds, sessionTime: end, timerStartMillis: start.getTime() });
    const read = (await app.stored()).value.reads[0]!;
    const [log] = read.readTimerList;
    return [start, end].map((time) => [
      readingDayKey(time),
      secondsInDay(log!, time),
      progressGainOfDay(read, time),
    ]);
  };

  test("counts on both days, unless the reader's day starts later", async () => {
    const [start, end] = [new Date(2024, 2, 1, 23), new Date(2024, 2, 2, 0, 30)];
    expect(await saved(start, end)).toEqual([
      ["2024-03-01", 3599, 59],
      ["2024-03-02", 1800, 31],
    ]);
    setDayStartHour(4);
    expect(await saved(start, end)).toEqual(Array(2).fill(["2024-03-01", 5400, 90]));
  });

  test("lasts as long as it did when the clocks change", async () => {
    vi.stubEnv("TZ", "Europe/Berlin");
    // From 1:30 to 3:30 by the clock, which is one hour.
    const [day] = await saved(new Date("2024-03-31T01:30"), new Date("2024-03-31T03:30"));
    expect(day).toEqual(["2024-03-31", 3600, 90]);
  });
});

describe("when the app is ended in the middle", () => {
  /** The databases of a process that can be ended after so many more writes. */
  function mortal(databases: DatabaseFiles) {
    let left = Number.POSITIVE_INFINITY;
    const counted =
      <A extends unknown[], R>(write: (...args: A) => Promise<R>) =>
      (...args: A) =>
        left-- > 0 ? write(...args) : Promise.reject(new Error("The process has ended"));
    const open = async (path: string) => {
      const db = await databases.open(path);
      return { ...db, write: counted(db.write), writeMany: counted(db.writeMany) };
    };
    const endAfter = (writes: number) => {
      left = writes;
    };
    return { databases: { ...databases, open }, endAfter };
  }

  const endings: [string, string, Partial<ReadSessionState>, (book: BookModel) => unknown, unknown][] = [
    ["a session", "session", { page: 50 }, (book) => book.curPage, 50],
    ["a finish", "session,add,bookDone", { page: 300, star: 5 }, (book) => book.lastReadDoneStar, 5],
    [
      "a give-up",
      "session,add",
      { status: "GIVE_UP", comment: "No" },
      (book) => book.reads[0]!.comment,
      "No",
    ],
  ];
  test.each(endings)(
    "%s is whole at the next start, and counts once",
    async (_, told, changes, look, expected) => {
      let hasFailed = true;
      const outcomes: string[] = [];
      for (let writes = 0; hasFailed; writes++) {
        const databases = memoryDatabases();
        const process = mortal(databases);
        const dying = await memoryReading(process.databases);
        await dying.addBook({ totalPage: 300 });
        await dying.startReading.call("b");
        await dying.storage.timerRecord.save(timer);

        process.endAfter(writes);
        const session = { ...changes, seconds: 1800, timerStartMillis: START.getTime() };
        hasFailed = await dying.read(session).then(
          () => false,
          () => true,
        );

        const next = await memoryReading(databases);
        await next.changeReadings.resume();
        const { value: book } = await next.stored();
        const isTimerLeft = (await next.storage.timerRecord.load()) !== null;
        const sessions = book.reads[0]!.readTimerList.length;
        expect(await next.storage.tempBook.load()).toEqual([]);
        const announced = [...dying.events, ...next.events].filter((type) => type !== "readSessionSaved");
        outcomes.push(`${sessions} saved, ${isTimerLeft ? "timer" : "no timer"}, told ${announced}`);
        if (!isTimerLeft) expect(look(book)).toBe(expected);
      }
      // Before anything is written; after the journal, the book and the timer; and when all was written.
      expect(outcomes).toEqual([
        "0 saved, timer, told ",
        ...Array(4).fill(`1 saved, no timer, told ${told}`),
      ]);
    },
  );

  test("all that waits for room is stored once there is some, and a later timer runs on", async () => {
    const databases = memoryDatabases();
    const full = await memoryReading(databases);
    await full.addBook({ totalPage: 300 });
    await full.storage.books.addNew(new BookModel("Persuasion"), { key: "other" });
    await full.startReading.call("b");
    const noRoom = vi.spyOn(full.storage.books, "update").mockRejectedValue(new Error("The disk is full"));
    vi.spyOn(console, "error").mockReturnValue();
    const finishOther = () =>
      full.changeReadings.call("other", (book) => {
        book.newRead("READING").finish(book, { star: 4, comment: "" }, true);
        return { reason: "readDone", isNewlyDone: true };
      });
    await expect(full.read({ page: 50, seconds: 1800, timerStartMillis: START.getTime() })).rejects.toThrow();
    await expect(finishOther()).rejects.toThrow();
    await expect(full.changeReadings.resume()).rejects.toThrow();
    vi.setSystemTime(minutes(60));
    await expect(full.read({ page: 70, seconds: 600 })).rejects.toThrow();
    noRoom.mockRestore();
    await full.storage.books.remove((await full.storage.books.get("other"))!);
    const later = { ...timer, initialStartTime: minutes(90).getTime() };
    await full.storage.timerRecord.save(later);

    vi.setSystemTime(minutes(120));
    const next = await memoryReading(databases);
    await next.changeReadings.resume();
    const { value: book } = await next.stored();
    expect(book.reads[0]!.readTimerList.map((log) => log.elapsedSec)).toEqual([1800, 600]);
    expect(book.curPage).toBe(70);
    expect(next.events).toEqual(["session", "session"]);
    expect(await next.storage.timerRecord.load()).toEqual(later);
    expect(await next.storage.tempBook.load()).toEqual([]);
  });

  test("a book that was changed since is left as it is", async () => {
    const app = await memoryReading();
    await app.addBook({ totalPage: 300 });
    await app.startReading.call("b");
    const old = await app.stored();
    old.value.reads[0]!.finish(old.value, { star: 3, comment: "" }, true);
    vi.setSystemTime(minutes(5));
    await app.storage.books.change("b", (book) => {
      book.title = "Emma, annotated";
    });
    await app.storage.tempBook.add({ reason: "readDone", book: old, additionalInfo: { isNewlyDone: true } });
    await app.changeReadings.resume();
    expect((await app.stored()).value.title).toBe("Emma, annotated");
    expect(app.events).toEqual([]);
    expect(await app.storage.tempBook.load()).toEqual([]);
  });
});
