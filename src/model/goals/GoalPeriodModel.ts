import { type JsonMap, readInteger, readText } from "../JsonMap";
import { RecordBaseModel } from "../RecordBaseModel";
import type { GoalPeriod } from "./GoalModel";

/** A goal period whose congratulation the reader has seen. */
export class GoalPeriodModel extends RecordBaseModel {
  constructor(
    public period: GoalPeriod = "daily",
    public millis = 0,
  ) {
    super();
  }

  static fromJson(map: JsonMap): GoalPeriodModel {
    return new GoalPeriodModel(readText(map, "period", "daily") as GoalPeriod, readInteger(map, "millis"));
  }

  toJson(): JsonMap {
    return { period: this.period, millis: this.millis, ...this.baseJson() };
  }
}
