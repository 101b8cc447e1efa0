import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { dailyGoalOn } from "@/model/goals/dailyGoal";
import { parseDayKey, setDayStartHour } from "@/model/stats/readingDays";
import { resetLocator } from "@/platform/locator";
import { memoryServices } from "@/storage/testing/memoryServices";
import { DeleteDailyGoalsUseCase, GetDailyGoalAtUseCase, SaveDailyGoalUseCase } from "./dailyGoalUseCases";

process.env.TZ = "Europe/Berlin";

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2024, 2, 2, 5) });
  setDayStartHour(4);
});
afterEach(async () => {
  vi.useRealTimers();
  setDayStartHour(0);
  await resetLocator();
});

test("a past day keeps the goal of its time, also when days begin at another hour", async () => {
  const { goals } = await memoryServices();
  const save = new SaveDailyGoalUseCase();
  const targets = async () => {
    const all = await goals.find();
    const days = ["2020-01-01", "2024-03-01", "2024-03-02", "2024-03-03"];
    return days.map((day) => dailyGoalOn(all, parseDayKey(day)!)?.value.goal);
  };

  await save.call({ unit: "page", value: 10 }, "editOldGoal");
  expect((await goals.find()).map(({ key }) => key)).toEqual(["daily_0"]);
  await save.call({ unit: "page", value: 20 }, "addNewGoal");
  await save.call({ unit: "page", value: 30 }, "addNewGoal");
  for (const hour of [4, 0, 6]) {
    setDayStartHour(hour);
    expect(await targets()).toEqual([10, 10, 30, 30]);
  }

  setDayStartHour(4);
  await save.call({ unit: "time", value: 60 }, "editOldGoal");
  expect(await targets()).toEqual([10, 10, 60, 60]);
  // Before the day begins it is still yesterday.
  vi.setSystemTime(new Date(2024, 2, 2, 3));
  expect((await new GetDailyGoalAtUseCase().call(new Date()))?.value.goal).toBe(10);
  await new DeleteDailyGoalsUseCase().call();
  expect(await goals.count()).toBe(0);
});
