/*
 * Checks that a view model built without a year moves on by itself: a book finished on 31 December
 * counts as 1, then as 0 once the faked clock has passed midnight.
 */
import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { sumOf } from "@/model/stats/readingTallies";
import { resetLocator } from "@/platform/locator";
import { memoryServices } from "@/storage/testing/memoryServices";
import { YearFiguresViewModel } from "./YearFiguresViewModel";

afterEach(async () => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  await resetLocator();
});

test("an app that stays open on New Year's Eve begins the new year without a book", async () => {
  // Starting at 23:58, the 180,000 ms below are three minutes and lead into 1 January 2027.
  vi.useFakeTimers({ toFake: ["Date", "setInterval"], now: new Date(2026, 11, 31, 23, 58) });
  vi.stubGlobal("document", new EventTarget());
  const { books } = await memoryServices();
  const end = new Date(2026, 11, 31, 20).getTime();
  await books.addNew(
    new BookModel("Emma", { reads: [new ReadRecordModel({ status: "DONE", start: end, end })] }),
  );
  const year = new YearFiguresViewModel();
  // Gives null while the counts are unknown, so the wait for 0 can't be met by a state that is
  // merely not loaded.
  const finished = () => year.state.counts && sumOf(year.state.counts, (count) => count);
  year.start();
  await vi.waitFor(() => expect(finished()).toBe(1));
  vi.advanceTimersByTime(180_000);
  await vi.waitFor(() => expect(finished()).toBe(0));
  year.dispose();
});
