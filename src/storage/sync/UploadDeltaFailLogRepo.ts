/*
 * Declares the table of failed uploads and a repository with text keys on it; reading and writing
 * come from the base class, which turns stored JSON into models by way of `fromJson`.
 */
import { UploadDeltaFailLogModel } from "@/model/sync/UploadDeltaFailLogModel";
import type { LocalDbClient } from "../LocalDbClient";
import { fields, StoreTable } from "../StoreTable";
import { StringKeyRepo } from "../StringKeyRepo";

export const uploadDeltaFailLogTable = new StoreTable("upload_delta_fail_log", "text", {
  others: fields("hash", "last_uploaded_at"),
  otherSorts: fields("created_at", "last_try_at"),
});

/** How uploads of changes failed. */
export class UploadDeltaFailLogRepo extends StringKeyRepo<UploadDeltaFailLogModel> {
  constructor(client: LocalDbClient) {
    super(client, { table: uploadDeltaFailLogTable, fromJson: UploadDeltaFailLogModel.fromJson });
  }
}
