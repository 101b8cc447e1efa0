import { AppTab } from "@/platform/AppTab";
import { getAppVersion } from "@/platform/appVersion";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { writeZip } from "@/storage/copies/archive/writeZip";
import { SyncLogDatabase } from "@/storage/databases";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { SyncHealthRepo } from "@/storage/sync/SyncHealthRepo";
import { makeAndHandOver } from "@/ui/dialogs/handOverFile";

/** Lets the reader send what tells why changes don't reach his other devices. */
export async function exportLogZip(): Promise<void> {
  await makeAndHandOver(async () => {
    const log = new Blob([await locate(AppTab).databases.read(locate(SyncLogDatabase).path)]);
    const archive = await writeZip([
      { name: "new_sync_log.db", content: log },
      ...(await diagnosis().catch((error) => {
        logError("Failed to export sync diagnostic:", error);
        return [];
      })),
    ]);
    const file = new File([archive], "log.zip", { type: "application/zip" });
    return { file, title: `Verolind_log_${Date.now()}` };
  });
}

/** The waiting changes without their content, which is nobody's business. */
async function diagnosis(): Promise<{ name: string; content: Blob }[]> {
  const waiting = (await locate(DeltaRepo).uploadingDeltas()).map((delta) => {
    const { type, modelKey, method, lastError, attemptCount, lastAttemptAt } = delta;
    return { delta, entry: { type, modelKey, method, lastError, attemptCount, lastAttemptAt } };
  });
  const entriesOf = (isMeant: (each: (typeof waiting)[number]) => boolean) =>
    waiting.filter(isMeant).map(({ entry }) => entry);
  const content = {
    exportedAt: new Date(),
    device: {
      os: navigator.userAgent,
      appVersion: getAppVersion(),
      deviceId: await locate(DeviceIdStore).get(),
    },
    syncHealth: await locate(SyncHealthRepo).load(),
    quarantinedDeltas: entriesOf(({ delta }) => delta.quarantined),
    pendingUploadDeltas: entriesOf(({ delta }) => !delta.quarantined && !delta.dataUploaded),
  };
  return [{ name: "sync_diagnostic.json", content: new Blob([JSON.stringify(content, null, 2)]) }];
}
