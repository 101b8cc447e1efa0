import { type JsonMap, readInteger } from "../JsonMap";
import { RecordBaseModel } from "../RecordBaseModel";

/** How many books the reader wants to finish in a year. */
export class YearlyGoalModel extends RecordBaseModel {
  constructor(
    public year = 0,
    public goal = 0,
  ) {
    super();
  }

  static fromJson(map: JsonMap): YearlyGoalModel {
    const goal = new YearlyGoalModel(readInteger(map, "year"), readInteger(map, "goal"));
    goal.readBase(map);
    return goal;
  }

  toJson(): JsonMap {
    return { year: this.year, goal: this.goal, ...this.baseJson() };
  }
}
