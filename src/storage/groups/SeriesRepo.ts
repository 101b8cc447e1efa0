/*
 * Connects series with their table and their delta builders; the rest comes from SyncingRepo. It
 * has the same shape as the repository of collections, and the use cases for series work through
 * it.
 */
import { SeriesModel } from "@/model/groups/SeriesModel";
import { namedRecordDeleteDelta, seriesAddDelta, seriesUpdateDelta } from "@/model/sync/deltaBuilders";
import type { LocalDbClient } from "../LocalDbClient";
import { SyncingRepo } from "../SyncingRepo";
import type { DeltaRepo } from "../sync/DeltaRepo";
import { seriesTable } from "./groupTables";

export class SeriesRepo extends SyncingRepo<SeriesModel> {
  constructor(client: LocalDbClient, deltas: DeltaRepo) {
    super(
      client,
      {
        table: seriesTable,
        modelType: "series",
        fromJson: SeriesModel.fromJson,
        addDelta: seriesAddDelta,
        updateDelta: seriesUpdateDelta,
        deleteDelta: (series) => namedRecordDeleteDelta("series", series),
      },
      deltas,
    );
  }
}
