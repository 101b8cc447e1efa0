import { VersionModel } from "@/model/VersionModel";
import type { LocalDbClient } from "../LocalDbClient";
import { SingleRecordRepo } from "./SingleRecordRepo";

export class VersionRepo extends SingleRecordRepo<VersionModel> {
  constructor(client: LocalDbClient) {
    super(client, "version", VersionModel.fromJson);
  }
}
