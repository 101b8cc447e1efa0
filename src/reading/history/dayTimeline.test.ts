import { afterEach, expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { setDayStartHour } from "@/model/stats/readingDays";
import { dayTimeline } from "./dayTimeline";

process.env.TZ = "Europe/Berlin";

const at = (text: string) => new Date(text).getTime();

afterEach(() => setDayStartHour(0));

test("a session across midnight stands on both days, with its part of the time and the pages", () => {
  const createdAt = at("2024-05-02T00:30");
  const reading = new ReadRecordModel({
    start: at("2024-05-01T23:00"),
    end: createdAt,
    status: "DONE",
    pageLogList: [new PageLogModel({ createdAt, page: 60 })],
    readTimerList: [new ReadTimerLogModel({ createdAt, elapsedSec: 3600 })],
  });
  const unread = new ReadRecordModel({ nth: 2, status: "READING", start: at("2024-05-01T20:00") });
  const end = at("2024-05-02T00:20");
  const givenUp = new ReadRecordModel({ nth: 3, status: "GIVE_UP", start: at("2024-05-01T20:00"), end });
  const books = [new KeyedRecord("a", new BookModel("Emma", { reads: [reading, unread, givenUp] }))];
  const told = (day: string) =>
    dayTimeline(books, new Date(day)).map((entry) =>
      entry.kind === "session" ? [entry.seconds, entry.valueBefore, entry.value] : entry.kind,
    );
  expect(told("2024-05-01")).toEqual(["start", [1799, 0, 29]]);
  expect(told("2024-05-02")).toEqual(["giveUp", [1800, 29, 60], "done"]);
  setDayStartHour(4);
  expect(told("2024-05-01T12:00")).toEqual(["giveUp", "start", [3600, 0, 60], "done"]);
});
