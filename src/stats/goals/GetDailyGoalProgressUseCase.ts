import type { GoalEntry } from "@/model/goals/dailyGoal";
import { goalProgressValue } from "@/model/goals/goalProgress";
import { readingDayStart } from "@/model/stats/readingDays";
import { locate } from "@/platform/locator";
import { type DailyStat, GetDailyStatUseCase } from "../day/GetDailyStatUseCase";
import { GetDailyGoalAtUseCase } from "./dailyGoalUseCases";

/** What was read on a day, and how far that is toward the goal that rules it. */
export interface GoalProgress extends DailyStat {
  day: Date;
  goal: GoalEntry | null;
  /** In the unit of the goal. */
  progress: number;
}

export class GetDailyGoalProgressUseCase {
  constructor(
    private readonly getDailyGoalAt = locate(GetDailyGoalAtUseCase),
    private readonly getDailyStat = locate(GetDailyStatUseCase),
  ) {}

  async call(time: Date): Promise<GoalProgress> {
    const day = readingDayStart(time);
    const [goal, { books, stats }] = await Promise.all([
      this.getDailyGoalAt.call(day),
      this.getDailyStat.call(day),
    ]);
    return { day, books, stats, goal, progress: goalProgressValue(stats, goal?.value ?? null) };
  }
}

/** The share of the goal that was reached; 0 without one. */
export function goalRatio({ goal, progress }: GoalProgress): number {
  const target = goal?.value.goal ?? 0;
  return target > 0 ? progress / target : 0;
}
