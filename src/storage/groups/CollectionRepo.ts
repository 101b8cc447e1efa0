/*
 * Connects collections with their table and their delta builders, and leaves reading, writing and
 * queueing to SyncingRepo. The delete use case also relies on this repository to prepare the
 * removal.
 */
import { CollectionModel } from "@/model/groups/CollectionModel";
import {
  collectionAddDelta,
  collectionUpdateDelta,
  namedRecordDeleteDelta,
} from "@/model/sync/deltaBuilders";
import type { LocalDbClient } from "../LocalDbClient";
import { SyncingRepo } from "../SyncingRepo";
import type { DeltaRepo } from "../sync/DeltaRepo";
import { collectionTable } from "./groupTables";

export class CollectionRepo extends SyncingRepo<CollectionModel> {
  constructor(client: LocalDbClient, deltas: DeltaRepo) {
    super(
      client,
      {
        table: collectionTable,
        modelType: "collection",
        fromJson: CollectionModel.fromJson,
        addDelta: collectionAddDelta,
        updateDelta: collectionUpdateDelta,
        // Series use the same builder, so the kind has to be named along with the record.
        deleteDelta: (collection) => namedRecordDeleteDelta("collection", collection),
      },
      deltas,
    );
  }
}
