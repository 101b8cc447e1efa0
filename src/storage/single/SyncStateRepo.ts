import { SyncStateModel } from "@/model/sync/SyncStateModel";
import type { LocalDbClient } from "../LocalDbClient";
import { SingleRecordRepo } from "./SingleRecordRepo";

export class SyncStateRepo extends SingleRecordRepo<SyncStateModel> {
  constructor(client: LocalDbClient) {
    super(client, "sync", SyncStateModel.fromJson);
  }
}
