/*
 * Supplies SyncingRepo with what it needs for yearly goals: the table, the JSON reader and one
 * delta builder for each kind of change.
 */
import { YearlyGoalModel } from "@/model/goals/YearlyGoalModel";
import { DeltaModel } from "@/model/sync/DeltaModel";
import { deltaVersions, yearlyGoalAddDelta, yearlyGoalUpdateDelta } from "@/model/sync/deltaBuilders";
import type { LocalDbClient } from "../LocalDbClient";
import { StoreTable } from "../StoreTable";
import { SyncingRepo } from "../SyncingRepo";
import type { DeltaRepo } from "../sync/DeltaRepo";

export const yearlyGoalTable = new StoreTable("yearly_goal", "text");

/** The goal of each year, under the year. */
export class YearlyGoalRepo extends SyncingRepo<YearlyGoalModel> {
  constructor(client: LocalDbClient, deltas: DeltaRepo) {
    super(
      client,
      {
        table: yearlyGoalTable,
        modelType: "yearlyGoal",
        fromJson: YearlyGoalModel.fromJson,
        addDelta: yearlyGoalAddDelta,
        updateDelta: yearlyGoalUpdateDelta,
        // The deleted goal isn't looked at here: the delta is made from the version alone, whereas
        // collections and series hand their record to the builder.
        deleteDelta: () => DeltaModel.delete(deltaVersions.yearlyGoal),
      },
      deltas,
    );
  }
}
