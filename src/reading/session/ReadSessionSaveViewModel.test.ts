import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import type { FieldsOf } from "@/model/mapFields";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { engineOfTexts } from "@/text/texts";
import { ReadSessionSaveViewModel } from "./ReadSessionSaveViewModel";
import { ReadSessionState } from "./ReadSessionState";
import { readSessionResult } from "./readSessionResult";

engineOfTexts.addResourceBundle("en", "app", {
  "readSession.result.timePage": "{page} in {time}",
  "readSession.result.timeOnly": "For {0}",
  "readSession.result.pageOnly": "Read {0}",
  "readSession.result.pagesPerHour": "{0} an hour",
  "readSession.result.pagesPerMinute": "{0} a minute",
  "readSession.result.remainingTime": "{0} to go",
  "time.formatMinutes": "{0} min",
  "page.pagesFormat_other": "{count} pages",
});

function bookBeingRead(fields: FieldsOf<BookModel>) {
  const book = new BookModel("Emma", fields);
  const read = book.newRead("READING");
  read.page = book.curPage;
  return { book: new KeyedRecord("b", book), read };
}

function openSession(fields: FieldsOf<BookModel>, seconds = 0) {
  return new ReadSessionSaveViewModel(ReadSessionState.init(bookBeingRead(fields).book, seconds));
}

test("position and status follow each other", () => {
  const session = openSession({ totalPage: 300, curPage: 20 });
  const after = (change: () => void) => {
    change();
    return [session.state.page, session.state.status, session.finishesReading];
  };
  expect(after(() => session.setPage(40))).toEqual([40, "READING", false]);
  expect(after(() => session.setStatus("DONE"))).toEqual([300, "DONE", true]);
  expect(after(() => session.setStatus("READING"))).toEqual([40, "READING", false]);
  expect(after(() => session.setStatus("DONE"))).toEqual([300, "DONE", true]);
  expect(after(() => session.setPage(120))).toEqual([120, "READING", false]);
  expect(after(() => session.setPage(310))).toEqual([300, "DONE", true]);
  const choice = { page: 90, status: "GIVE_UP" } as const;
  expect(after(() => session.applyProgressChoice(choice))).toEqual([90, "GIVE_UP", false]);
});

test("a book of unknown length is finished only by word", () => {
  const session = openSession({ totalPage: 0 });
  session.setPage(50);
  expect(session.finishesReading).toBe(false);
  session.setStatus("DONE");
  expect([session.state.page, session.finishesReading]).toEqual([50, true]);
});

test("a book that plays has taken as long as it moved on, until the reader says otherwise", () => {
  const audioBook = { pageType: "TIME", totalPage: 3600, curPage: 600 } as const;
  const session = openSession(audioBook);
  const secondsAfter = (change: () => void) => {
    change();
    return session.state.seconds;
  };
  expect(secondsAfter(() => session.setStatus("DONE"))).toBe(3000);
  expect(secondsAfter(() => session.setPage(900))).toBe(300);
  expect(secondsAfter(() => session.setPage(60))).toBe(0);
  session.setSeconds(120);
  expect(secondsAfter(() => session.setPage(900))).toBe(120);

  const timed = openSession(audioBook, 90);
  timed.setPage(900);
  expect(timed.state.seconds).toBe(90);
});

test("no session lies in the future, nor outside of its reading", () => {
  const session = openSession({});
  session.setSessionTime(new Date(Date.now() + 3_600_000));
  expect(session.state.sessionTime.getTime()).toBeLessThanOrEqual(Date.now());

  const { book, read } = bookBeingRead({});
  read.start = Date.now() - 120_000;
  read.end = Date.now() - 60_000;
  const forgotten = new ReadSessionSaveViewModel(ReadSessionState.init(book, 0, { reading: read }));
  forgotten.setSessionTime(new Date());
  expect(forgotten.state.sessionTime.getTime()).toBe(read.end);
  forgotten.setSessionTime(new Date(Date.now() - 3_600_000));
  expect(forgotten.state.sessionTime.getTime()).toBe(read.start);
});

test.each([
  ["PAGE", 300, 20, 1801, ["20 pages in 30 min", "39.98 pages an hour"]],
  ["PAGE", 300, 20, 0, ["Read 20 pages"]],
  ["PAGE", 300, 0, 1800, ["For 30 min"]],
  ["TIME", 3600, 900, 900, ["25.00% in 15 min", "45 min to go"]],
] as const)(
  "the result of a session: %s %i, %i in %i seconds",
  (pageType, totalPage, page, seconds, expected) => {
    const { book, read } = bookBeingRead({ pageType, totalPage });
    read.page = page;
    const timerLog = seconds > 0 ? new ReadTimerLogModel({ elapsedSec: seconds }) : null;
    const pageLog = page > 0 ? new PageLogModel({ page }) : null;
    const added = { timerLog, pageLog, pageBefore: 0, change: { reason: "session" } as const };
    const result = readSessionResult(book, read, added, SettingsModel.defaults())!;
    expect(result.lines.map(({ text }) => text)).toEqual(expected);
  },
);

test("a slow reader hears of his speed by the minute, too", () => {
  const { book, read } = bookBeingRead({ pageType: "PERCENT", totalPage: 100 });
  const timerLog = new ReadTimerLogModel({ elapsedSec: 1800 });
  const pageLog = new PageLogModel({ page: 1 });
  const added = { timerLog, pageLog, pageBefore: 0, change: { reason: "session" } as const };
  const settings = Object.assign(SettingsModel.defaults(), {
    readingSpeedFormat: "pagesPerMinute",
    percentWithDecimalPoints: false,
  });
  const result = readSessionResult(book, read, added, settings)!;
  expect(result.lines.map(({ text }) => text)).toEqual(["1% in 30 min", "00.03% a minute"]);
});
