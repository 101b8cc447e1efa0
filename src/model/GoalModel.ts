import { type JsonMap, readInteger, readReal, readText } from "./JsonMap";
import { RecordBaseModel } from "./RecordBaseModel";

export const GOAL_UNITS = ["bookCount", "time", "page", "percent"] as const;
export type GoalUnit = (typeof GOAL_UNITS)[number];
export type GoalPeriod = "daily" | "monthly" | "yearly";

type GoalFields = Pick<GoalModel, "start" | "end" | "goal" | "condition" | "period">;

/** What the reader wants to reach in each period, from one moment on. */
export class GoalModel extends RecordBaseModel {
  start = 0;
  /** 0 while the goal is in force. */
  end = 0;
  goal = 0;
  condition: GoalUnit = "bookCount";
  period: GoalPeriod = "daily";

  constructor(fields: Partial<GoalFields> = {}) {
    super();
    Object.assign(this, fields);
  }

  static fromJson(map: JsonMap): GoalModel {
    const goal = new GoalModel({
      start: readInteger(map, "start"),
      end: readInteger(map, "end"),
      goal: readReal(map, "goal"),
      condition: readText(map, "condition", "bookCount") as GoalUnit,
      period: readText(map, "period", "daily") as GoalPeriod,
    });
    goal.readBase(map);
    return goal;
  }

  copyWith(changes: Partial<Pick<GoalFields, "end" | "goal" | "condition">>): GoalModel {
    const { start, end, goal, condition, period } = this;
    return new GoalModel({ start, end, goal, condition, period, ...changes });
  }

  toJson(): JsonMap {
    const { start, end, goal, condition, period } = this;
    return { start, end, goal, condition, period, ...this.baseJson() };
  }
}
