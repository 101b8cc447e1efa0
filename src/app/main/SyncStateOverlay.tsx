import { useSyncExternalStore } from "react";
import { createPortal } from "react-dom";
import { locate } from "@/platform/locator";
import { SyncBloc } from "@/sync/SyncBloc";
import { SyncStatusBadge } from "@/ui/badges/SyncStatusBadge";

const follow = (watcher: () => void) => locate(SyncBloc).states.listen(watcher);

/** Shows over every page what the sync is doing. */
export default function SyncStateOverlay() {
  const state = useSyncExternalStore(follow, () => locate(SyncBloc).activityState);
  return createPortal(<SyncStatusBadge state={state} />, document.body);
}
