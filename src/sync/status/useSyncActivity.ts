import { useSyncExternalStore } from "react";
import { locate } from "@/platform/locator";
import { SyncBloc } from "../SyncBloc";

const follow = (watcher: () => void) => locate(SyncBloc).states.listen(watcher);

/** What the sync is doing now. */
export function useSyncActivity() {
  return useSyncExternalStore(follow, () => locate(SyncBloc).activityState);
}
