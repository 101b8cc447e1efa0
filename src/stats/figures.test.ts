import { afterAll, beforeAll, describe, expect, test, vi } from "vitest";
import { readingLife } from "@/../test/sample/readingLife";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { dailyBookStats } from "@/model/stats/dailyBookStats";
import { buildMonthlyBookCountBars, monthGroups } from "@/model/stats/months";
import { formatDayKey, parseDayKey, setDayStartHour } from "@/model/stats/readingDays";
import { sumOf } from "@/model/stats/readingTallies";
import { averageStar, groupReadsByStar, starRatingSummary } from "@/model/stats/starRatings";
import { currentStreak, longestStreak } from "@/model/stats/streaks";
import { doneReadsIn } from "@/model/stats/yearEntries";
import { locate, registerAll, resetLocator } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { memoryStorage } from "@/storage/testing/memoryStorage";
import { LoadCalendarMonthUseCase } from "./calendar/LoadCalendarMonthUseCase";
import { GetYearlyStatUseCase } from "./review/GetYearlyStatUseCase";
import { LoadYearOfBooksUseCase } from "./year/LoadYearOfBooksUseCase";

// A reader of two years, whose clocks change and who often reads past midnight. Everything is counted a second time
// here, from the bare logs and minute by minute.
process.env.TZ = "Europe/Berlin";
const now = new Date(2026, 3, 2, 14);
vi.useFakeTimers({ toFake: ["Date"], now });
const { books } = readingLife({ books: 90, notes: 0, years: 2.2, sittings: 1.4, now });
const readings = books.flatMap((book) => book.value.reads.map((read) => ({ book, read })));
const types = ["paperBook", "hardCover", "pocketBook", "eBook", "audioBook"] as const;

/** Of the printed book, in the sessions that were timed; 0 for what is heard. */
function pagesPerMinute({ bookType, pageLogList, readTimerList, realTotalPage, totalPage }: ReadRecordModel) {
  const minutes = new Map(readTimerList.map((log) => [log.createdAt, log.elapsedSec / 60]));
  const gains = pageLogList.map((log, index) => log.page - (pageLogList[index - 1]?.page ?? 0));
  const timed = gains.filter((_, index) => minutes.has(pageLogList[index]!.createdAt));
  if (bookType === "audioBook" || minutes.size === 0) return 0;
  const share = sumOf(timed, (gain) => gain) / totalPage;
  return (share * realTotalPage) / sumOf([...minutes.values()], (minute) => minute);
}

const near = (value: number) => expect.closeTo(value, 6);

describe.each([0, 4])("with days that begin at %i", (startHour) => {
  /** The date of the evening that a moment belongs to. */
  function eveningOf(time: number): string {
    const date = new Date(time);
    const isNight = date.getHours() < startHour;
    const evening = Date.UTC(date.getFullYear(), date.getMonth(), date.getDate() - (isNight ? 1 : 0));
    return new Date(evening).toISOString().slice(0, 10);
  }

  function minutesByEvening({ readTimerList }: ReadRecordModel): Map<string, number> {
    const minutes = new Map<string, number>();
    for (const { readStartedAt, elapsedSec } of readTimerList) {
      for (let minute = 0; minute < elapsedSec / 60; minute++) {
        const evening = eveningOf(readStartedAt + minute * 60_000);
        minutes.set(evening, (minutes.get(evening) ?? 0) + 1);
      }
    }
    return minutes;
  }

  const evenings = new Set(
    readings.flatMap(({ read }) =>
      [
        read.start,
        ...read.pageLogList.map((log) => log.createdAt),
        ...read.readTimerList.map((log) => log.readStartedAt),
      ].map(eveningOf),
    ),
  );

  beforeAll(async () => {
    setDayStartHour(startHour);
    const storage = await memoryStorage();
    registerAll(storage);
    await storage.books.putAll(books, { delta: null });
  });
  afterAll(async () => {
    setDayStartHour(0);
    await resetLocator();
  });

  test("the time and the pages of all days together are those of the readings", () => {
    const days = [...evenings].map((key) => dailyBookStats(books, parseDayKey(key)!, types));
    const stats = days.flat();
    for (const { read } of readings) {
      const own = stats.filter((stat) => stat.read === read);
      expect(sumOf(own, ({ progressBefore, progressEnd }) => progressEnd - progressBefore)).toBe(read.page);
      expect(sumOf(own, ({ percent }) => percent)).toBeCloseTo((read.page / read.totalPage) * 100);
      expect(own.filter(({ finishedToday }) => finishedToday)).toHaveLength(read.status === "DONE" ? 1 : 0);
    }
    const minutes = new Map<string, number>();
    for (const { read } of readings) {
      for (const [evening, count] of minutesByEvening(read)) {
        minutes.set(evening, (minutes.get(evening) ?? 0) + count);
      }
    }
    for (const [index, key] of [...evenings].entries()) {
      // A session over the end of a day loses the second in which the day ends.
      const seconds = sumOf(days[index]!, (stat) => stat.seconds);
      expect(Math.abs(seconds - 60 * (minutes.get(key) ?? 0))).toBeLessThan(3);
    }
  });

  test("each finished reading stands in one year, in its bar, its list and the sum alike", async () => {
    const days = new BookDayRepo();
    const years = [2024, 2025, 2026];
    const counts = await Promise.all(years.map((year) => days.doneByMonth(year)));
    expect(sumOf(counts.flat(), (count) => count)).toBe(
      readings.filter(({ read }) => read.status === "DONE").length,
    );
    for (const [index, year] of years.entries()) {
      const entries = doneReadsIn(await new LoadYearOfBooksUseCase().call(year), year);
      const bars = buildMonthlyBookCountBars(entries);
      expect(bars.map(({ value }) => value)).toEqual(counts[index]);
      expect(monthGroups(bars, entries, year).flatMap((group) => group.entries)).toHaveLength(entries.length);
    }
  });

  test("stars are those that were given: a reading without any counts nowhere", async () => {
    const entries = doneReadsIn(await new LoadYearOfBooksUseCase().call(2025), 2025);
    const given = readings
      .filter(({ read }) => read.status === "DONE" && eveningOf(read.end).startsWith("2025"))
      .flatMap(({ read }) => read.star || []);
    expect(given.length).toBeLessThan(entries.length);
    const sum = sumOf(given, (star) => star);
    expect(averageStar(entries)).toBeCloseTo(sum / given.length);
    expect(starRatingSummary(groupReadsByStar(entries))).toMatchObject({
      sum,
      highest: Math.max(...given),
      lowest: Math.min(...given),
    });
  });

  test("streaks are those of the evenings with a book", async () => {
    const days = await new BookDayRepo().readDays();
    expect([...days].sort()).toEqual([...evenings].sort());
    const runs = [0];
    const noon = (back: number) =>
      new Date(now.getFullYear(), now.getMonth(), now.getDate() - back, 12).getTime();
    for (let back = 0; back < 850; back++) {
      if (evenings.has(eveningOf(noon(back)))) runs[0]!++;
      else runs.unshift(0);
    }
    const rule = { streakType: "daily", calendarDayOrder: "mondayFirst", weeklyStreakMinDays: 3 } as const;
    expect(longestStreak(days, rule).count).toBe(Math.max(...runs));
    const [today, yesterday] = [runs.at(-1)!, runs.at(-2)!];
    expect(currentStreak(days, rule, now).count).toBe(today || yesterday);
  });

  test("the calendar and the year in review know the same days, books and hours", async () => {
    const ofYear = [...evenings].filter((evening) => evening.startsWith("2025")).sort();
    const months = Array.from({ length: 12 }, (_, month) => new Date(2025, month));
    const { settings } = locate(SettingsBloc);
    const loadMonth = new LoadCalendarMonthUseCase();
    const days = (await Promise.all(months.map((month) => loadMonth.call(month, settings)))).flat();
    const marked = days.filter(({ entries }) => entries.length > 0);
    expect(marked.map(({ date }) => formatDayKey(date))).toEqual(ofYear);

    const rows = await new GetYearlyStatUseCase().call(2025);
    const sessions = readings.flatMap(({ read }) => read.readTimerList);
    const saved = sessions.filter((log) => log.createdAtDateTime().getFullYear() === 2025);
    const done = readings.filter(
      ({ read }) => read.status === "DONE" && eveningOf(read.end).startsWith("2025"),
    );
    const speeds = done.map(({ read }) => pagesPerMinute(read)).filter((speed) => speed > 0);
    expect(rows).toEqual(
      expect.arrayContaining([
        { kind: "book_count", count: done.length, goal: 0, year: 2025 },
        { kind: "total_time", seconds: sumOf(saved, ({ elapsedSec }) => elapsedSec) },
        { kind: "total_read_days", year: 2025, days: new Set(ofYear) },
        expect.objectContaining({ kind: "book_with_max_speed", speed: near(Math.max(...speeds)) }),
        expect.objectContaining({ kind: "book_with_min_speed", speed: near(Math.min(...speeds)) }),
      ]),
    );
  });
});
