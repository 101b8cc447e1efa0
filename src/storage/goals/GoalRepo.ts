/*
 * Binds goals to their table and to the builders that turn an addition, a change or a deletion
 * into a delta. How records are stored and changed is inherited from SyncingRepo; the table object
 * is also the one that MainDatabase lists.
 */
import { GoalModel } from "@/model/goals/GoalModel";
import { goalDeleteDelta, goalDeltaFor, goalDeltaForNew } from "@/model/sync/deltaBuilders";
import type { LocalDbClient } from "../LocalDbClient";
import { fields, StoreTable } from "../StoreTable";
import { SyncingRepo } from "../SyncingRepo";
import type { DeltaRepo } from "../sync/DeltaRepo";

export const goalTable = new StoreTable("goal", "text", {
  others: fields("period"),
  otherSorts: fields("start"),
});

export class GoalRepo extends SyncingRepo<GoalModel> {
  constructor(client: LocalDbClient, deltas: DeltaRepo) {
    super(
      client,
      {
        table: goalTable,
        modelType: "goal",
        fromJson: GoalModel.fromJson,
        addDelta: goalDeltaForNew,
        updateDelta: goalDeltaFor,
        deleteDelta: goalDeleteDelta,
      },
      deltas,
    );
  }
}
