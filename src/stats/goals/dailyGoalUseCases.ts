import { beganOn, dailyGoalEndOf, dailyGoalOn, type GoalEntry, goalStoreKey } from "@/model/goals/dailyGoal";
import { GoalModel, type GoalUnit } from "@/model/goals/GoalModel";
import { goalPeriodStart } from "@/model/goals/goalPeriodStart";
import { readingDayStart } from "@/model/stats/readingDays";
import { locate } from "@/platform/locator";
import { GoalRepo } from "@/storage/goals/GoalRepo";
import { equals } from "@/storage/RecordFilter";

/** Whether a change counts for all days of the present goal, or begins a new one today. */
export type GoalSubmitType = "editOldGoal" | "addNewGoal";

export interface DailyGoal {
  unit: GoalUnit;
  /** For each day. */
  value: number;
}

const isDaily = equals("period", "daily");

/** The goal that rules a day. */
export class GetDailyGoalAtUseCase {
  constructor(private readonly goals = locate(GoalRepo)) {}

  async call(day: Date): Promise<GoalEntry | null> {
    return dailyGoalOn(await this.goals.find({ filter: isDaily }), readingDayStart(day));
  }
}

export class SaveDailyGoalUseCase {
  constructor(
    private readonly goals = locate(GoalRepo),
    private readonly getDailyGoalAt = locate(GetDailyGoalAtUseCase),
  ) {}

  async call({ unit, value }: DailyGoal, submitType: GoalSubmitType): Promise<void> {
    const now = new Date();
    const present = await this.getDailyGoalAt.call(now);
    // The first goal rules all days before it, too.
    if (!present) return this.add({ unit, value }, 0);
    if (submitType === "editOldGoal" || beganOn(present, readingDayStart(now))) {
      await this.goals.change(present.key, (goal) => Object.assign(goal, { condition: unit, goal: value }));
      return;
    }
    await this.goals.change(present.key, (goal) =>
      Object.assign(goal, { end: dailyGoalEndOf(now).getTime() }),
    );
    await this.add({ unit, value }, goalPeriodStart("daily", now).getTime());
  }

  private async add({ unit, value }: DailyGoal, start: number): Promise<void> {
    const goal = new GoalModel({ start, condition: unit, goal: value, period: "daily" });
    await this.goals.addNew(goal, { key: goalStoreKey(goal) });
  }
}

/** Past days lose their goals, too. */
export class DeleteDailyGoalsUseCase {
  constructor(private readonly goals = locate(GoalRepo)) {}

  async call(): Promise<void> {
    await this.goals.remove(await this.goals.find({ filter: isDaily }));
  }
}
