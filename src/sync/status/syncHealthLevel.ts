import type { SyncHealth } from "@/model/sync/SyncHealth";

type Counts = Pick<SyncHealth, "quarantinedCount" | "pendingUploadCount" | "pendingDownloadCount">;

export function syncHealthLevel(health: Counts): "error" | "warning" | "ok" {
  if (health.quarantinedCount > 0) return "error";
  return health.pendingUploadCount > 0 || health.pendingDownloadCount > 0 ? "warning" : "ok";
}
