import { useEffect, useState } from "react";
import { locate } from "@/platform/locator";
import { AppEventBus } from "@/state/eventBuses";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { SyncHealthRepo } from "@/storage/sync/SyncHealthRepo";
import type { TextKey } from "@/text/textKeys";
import { syncHealthLevel } from "./syncHealthLevel";

const texts = {
  toSend: "sync.toSend",
  toFetch: "sync.toFetch",
  error: "sync.status.error",
  warning: "sync.status.warning",
  ok: "sync.activated",
} as const satisfies Record<string, TextKey>;

type Standing = keyof typeof texts;

/** What is true of this device and the reader's others, and whether a first sync that was put off waits for him. */
export function useSyncStanding(): { text: TextKey; isPutOff: boolean } {
  const [standing, setStanding] = useState<Standing>("ok");
  useEffect(() => {
    const refresh = () => void readStanding().then(setStanding);
    refresh();
    // One of these says that the account's data were replaced.
    const followed = [locate(SyncHealthRepo).changes.listen(refresh), locate(AppEventBus).listen(refresh)];
    return () => {
      for (const stop of followed) stop();
    };
  }, []);
  return { text: texts[standing], isPutOff: standing === "toSend" || standing === "toFetch" };
}

async function readStanding(): Promise<Standing> {
  const results = locate(InitialSyncResultRepo);
  if (await results.upload.load()) return "toSend";
  if (await results.isPending()) return "toFetch";
  return syncHealthLevel(await locate(SyncHealthRepo).load());
}
