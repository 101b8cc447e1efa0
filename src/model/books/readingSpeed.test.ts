import { expect, test } from "vitest";
import { PageLogModel } from "./PageLogModel";
import { ReadRecordModel } from "./ReadRecordModel";
import { ReadTimerLogModel } from "./ReadTimerLogModel";
import { readingSpeedPerMinute, remainingSeconds } from "./readingSpeed";

const HOUR = 3_600_000;

/** A log of each hour: the position reached, and the seconds that were timed. */
function readingOf(
  totalPage: number,
  ...logs: [page: number | null, seconds: number | null][]
): ReadRecordModel {
  const read = new ReadRecordModel({ totalPage });
  for (const [index, [page, elapsedSec]] of logs.entries()) {
    const createdAt = (index + 1) * HOUR;
    if (page !== null) read.pageLogList.push(new PageLogModel({ createdAt, page }));
    if (elapsedSec !== null) read.readTimerList.push(new ReadTimerLogModel({ createdAt, elapsedSec }));
    read.page = page ?? read.page;
  }
  return read;
}

test("only what was read in timed sessions makes the speed", () => {
  const read = readingOf(90, [30, 600]);
  expect([readingSpeedPerMinute(read), remainingSeconds(read)]).toEqual([3, 1200]);
  expect(
    readingSpeedPerMinute(readingOf(90, [10, null], [30, 600], [null, 900], [50, null], [60, 300])),
  ).toBe(2);
  expect(readingSpeedPerMinute(readingOf(90, [30, 600], [0, 600]))).toBe(3);
});

test("without a speed or with nothing left there is no remaining time, and recordings play at their own", () => {
  expect(remainingSeconds(readingOf(90, [30, null]))).toBe(0);
  expect(remainingSeconds(readingOf(90, [95, 600]))).toBe(0);
  const recording = readingOf(7200, [1800, 600]);
  recording.pageType = "TIME";
  expect([readingSpeedPerMinute(recording), remainingSeconds(recording)]).toEqual([0, 5400]);
});
