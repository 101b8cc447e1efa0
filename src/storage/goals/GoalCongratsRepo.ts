/*
 * Sets up storage for goal congratulations under integer keys. Unlike the goal repositories, this
 * one is given no DeltaRepo and no delta builders, just a table and a JSON reader.
 */
import { GoalPeriodModel } from "@/model/goals/GoalPeriodModel";
import { IntKeyRepo } from "../IntKeyRepo";
import type { LocalDbClient } from "../LocalDbClient";
import { fields, StoreTable } from "../StoreTable";

export const goalCongratsTable = new StoreTable("goal_congrats", "integer", {
  others: fields("period", "millis"),
});

/** The goal periods whose congratulation the reader has seen. */
export class GoalCongratsRepo extends IntKeyRepo<GoalPeriodModel> {
  constructor(client: LocalDbClient) {
    super(client, { table: goalCongratsTable, fromJson: GoalPeriodModel.fromJson });
  }
}
