import { type JsonMap, readInteger, readReal, readText } from "../JsonMap";
import type { FieldsOf } from "../mapFields";
import { RecordBaseModel } from "../RecordBaseModel";

export const GOAL_UNITS = ["bookCount", "time", "page", "percent"] as const;
export type GoalUnit = (typeof GOAL_UNITS)[number];
export type GoalPeriod = "daily" | "monthly" | "yearly";

/** What the reader wants to reach in each period, from one moment on. */
export class GoalModel extends RecordBaseModel {
  start = 0;
  /** 0 while the goal is in force. */
  end = 0;
  goal = 0;
  condition: GoalUnit = "bookCount";
  period: GoalPeriod = "daily";

  constructor(fields: FieldsOf<GoalModel> = {}) {
    super(fields.createdAt, fields.updatedAt);
    this.assign(fields);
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

  copyWith(changes: Pick<FieldsOf<GoalModel>, "end" | "goal" | "condition">): GoalModel {
    const { start, end, goal, condition, period } = this;
    return new GoalModel({ start, end, goal, condition, period, ...changes });
  }

  toJson(): JsonMap {
    const { start, end, goal, condition, period } = this;
    return { start, end, goal, condition, period, ...this.baseJson() };
  }
}
