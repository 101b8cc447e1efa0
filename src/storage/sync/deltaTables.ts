import { fields, StoreTable } from "../StoreTable";

const filters = fields("type", "model_key");

export const uploadingDeltas = new StoreTable("uploading_deltas", "text", {
  filters,
  others: fields("quarantined", "dataUploaded"),
  otherSorts: fields("created_at"),
});
export const downloadedDeltas = new StoreTable("downloaded_deltas", "text", {
  filters,
  otherSorts: fields("uploaded_at", "created_at"),
});
export const pendingDownloadedDeltas = new StoreTable("pending_downloaded_deltas", "text", {
  filters,
  others: fields("model_version"),
  otherSorts: fields("uploaded_at", "created_at"),
});
export const appliedDeltaKeys = new StoreTable("applied_delta_keys", "text", {
  lookups: fields("created_at"),
});

export const knownChanges = new StoreTable("known_changes", "text", {
  lookups: fields("uploaded_at"),
  sorts: fields("uploaded_at"),
});

/** Lies in the main database, so that a change and its record are written in one. The key is the time of the change. */
export const outgoingDeltas = new StoreTable("outgoing_deltas", "integer");
