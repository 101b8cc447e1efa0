import { useSyncExternalStore } from "react";
import { createPortal } from "react-dom";
import { locate } from "@/platform/locator";
import { SyncStatusBadge } from "@/ui/badges/SyncStatusBadge";
import { SyncBloc } from "../SyncBloc";

const follow = (watcher: () => void) => locate(SyncBloc).states.listen(watcher);

/** Shows over every page what the sync is doing. */
export default function SyncStateOverlay() {
  const state = useSyncExternalStore(follow, () => locate(SyncBloc).activityState);
  return createPortal(<SyncStatusBadge state={state} />, document.body);
}
