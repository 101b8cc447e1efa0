import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { addDays } from "@/model/calendarDays";
import { GoalModel } from "@/model/goals/GoalModel";
import { YearlyGoalModel } from "@/model/goals/YearlyGoalModel";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { formatDayKey } from "@/model/stats/readingDays";
import { locate, resetLocator } from "@/platform/locator";
import { memoryReading } from "@/reading/testing/memoryReading";
import { AppEventBus, StreakEventBus } from "@/state/eventBuses";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import { RewindRequestRepo } from "@/storage/RequestTimingRepo";
import { routeStack } from "@/ui/navigation/RouteStack";
import { GoalWatcher } from "./goals/GoalWatcher";
import { showRewindOffer } from "./review/rewindOffer";
import { StreakBloc, streakChange } from "./streak/StreakBloc";

afterEach(resetLocator);

const daysAgo = (days: number) => addDays(new Date(), -days).getTime() + 12 * 3_600_000;
const readOn = (...days: number[]) =>
  new BookModel("Dune", {
    reads: days.map((day, index) => new ReadRecordModel({ nth: index + 1, start: daysAgo(day) })),
  });

test("a streak is celebrated when the reader has read, and not for what comes from elsewhere", async () => {
  const { storage, events } = await memoryReading();
  const counted = vi.spyOn(locate(BookDayRepo), "readDays");
  locate(StreakBloc);
  /** Once everything is counted that was to be. */
  const celebrations = async () => {
    await new Promise(setImmediate);
    await Promise.all(counted.mock.results.map(({ value }) => value));
    await new Promise(setImmediate);
    return events.filter((event) => event === "streakChanged").length;
  };
  // While the app starts.
  const old = await storage.books.addNew(readOn(9, 8, 7));
  locate(StreakEventBus).send("checkCurrentStreak");
  expect(await celebrations()).toBe(0);

  // The first day after a break, though the streak before it was longer.
  const book = await storage.books.addNew(readOn(0));
  expect(await celebrations()).toBe(1);
  await storage.books.change(book.key, (changed) => {
    changed.title = "Emma";
  });
  await storage.books.remove(old);
  expect(await celebrations()).toBe(1);

  await locate(BookEventStreamSwitch).whilePaused(() => storage.books.addNew(readOn(1, 2)));
  expect(await celebrations()).toBe(1);
  // One change, four more days.
  await storage.books.addNew(readOn(3, 4, 5, 6));
  expect(await celebrations()).toBe(2);
});

test("a weekly streak is celebrated with each day of the week, also with one that is taken back", () => {
  const settings = Object.assign(SettingsModel.defaults(), { streakType: "weekly" });
  const now = new Date(2024, 4, 9, 12).getTime();
  const two = new Set(["2024-05-06", "2024-05-07"]);
  const three = new Set([...two, "2024-05-09"]);
  const change = streakChange(two, three, settings, now);
  expect(change?.streak.count).toBe(1);
  expect(change?.weekDays.map(formatDayKey)).toEqual([...three]);
  expect(streakChange(three, two, settings, now)?.streak.count).toBe(0);
  expect(streakChange(three, new Set([...three, "2024-04-30"]), settings, now)).toBeNull();
});

test("who looks at something else, or has seen his year, isn't asked about it, and a later start may ask", async () => {
  const { settings } = await memoryReading();
  const offers = locate(RewindRequestRepo);
  const main = routeStack.open({ name: "main", transition: "none" });
  const review = routeStack.open({ name: "rewind", transition: "none" });
  await showRewindOffer(2026);
  routeStack.remove(review);
  settings.settings.checkedRewinds = [2026];
  await showRewindOffer(2026);
  expect(await offers.isDue()).toBe(true);

  settings.settings.checkedRewinds = [];
  void showRewindOffer(2026);
  await expect.poll(() => routeStack.getRoutes().length).toBe(2);
  expect(await offers.isDue()).toBe(false);
  routeStack.clear();
  expect(main.isOpen).toBe(false);
});

test("a reached goal is celebrated once a day, and once a year", async () => {
  const { storage, addBook, read, settings } = await memoryReading();
  await storage.goals.addNew(new GoalModel({ condition: "page", goal: 30 }), { key: "daily_0" });
  const year = new Date().getFullYear();
  await storage.yearlyGoals.addNew(new YearlyGoalModel(year, 1), { key: String(year) });
  const reading = new ReadRecordModel({
    status: "READING",
    start: daysAgo(3),
    totalPage: 100,
    realTotalPage: 100,
  });
  await addBook({ totalPage: 100, realTotalPage: 100, reads: [reading] });
  const reached: (number | undefined)[] = [];
  locate(AppEventBus).listen((event) => {
    if (event.type === "dailyGoalReached") reached.push(event.progress.progress);
    if (event.type === "yearlyGoalReached") reached.push(event.ratio);
  });
  const watcher = locate(GoalWatcher);
  await read({ page: 20 });
  await read({ page: 45 });
  await expect.poll(() => reached).toEqual([45]);
  await read({ page: 100, status: "DONE" });
  await expect.poll(() => reached).toEqual([45, 1]);
  await read({ page: 100 });
  await watcher.dispose();
  expect(reached).toHaveLength(2);
  expect(settings.settings.lastYearlyCongratsTs).toBeGreaterThan(0);
});
