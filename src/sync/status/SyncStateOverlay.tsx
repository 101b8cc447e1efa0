import { createPortal } from "react-dom";
import { SyncStatusBadge } from "@/ui/badges/SyncStatusBadge";
import { useSyncActivity } from "./useSyncActivity";

/** Shows over every page what the sync is doing. */
export function SyncStateOverlay() {
  return createPortal(<SyncStatusBadge state={useSyncActivity()} />, document.body);
}
