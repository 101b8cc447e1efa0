import { expect, test } from "vitest";
import { PageLogModel } from "@/model/books/PageLogModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { readingSummary } from "./readingSummary";

// Without a table of texts, each text is its key.
test("timed sessions tell how long a reading took, and how fast it went", () => {
  const session = { createdAt: 1000 };
  const read = new ReadRecordModel({
    pageLogList: [new PageLogModel({ ...session, page: 30 })],
    readTimerList: [new ReadTimerLogModel({ ...session, elapsedSec: 3600 })],
  });
  const values = (format: "pagesPerHour" | "pagesPerMinute") =>
    readingSummary(read, format).map(({ label, value }) => `${label} ${value}`);
  const time = "readTimer.totalReadTime time.formatHours";
  const page = "stat.minutesPerPage.avg 2.00";
  expect(values("pagesPerHour")).toEqual([time, "stat.pagesPerHour.avg 30.00", page]);
  expect(values("pagesPerMinute")).toEqual([time, "stat.pagesPerMinute.avg 0.50", page]);
  read.pageType = "TIME";
  expect(values("pagesPerHour")).toEqual([time]);
});
