import { namedRecordDeleteDelta, seriesAddDelta, seriesUpdateDelta } from "@/model/deltaBuilders";
import { SeriesModel } from "@/model/SeriesModel";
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
