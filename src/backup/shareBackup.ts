import { shareFiles } from "@/platform/share";
import { CheckLock } from "@/state/CheckLock";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";

/** Hands a backup to the reader as a file of his own. */
export async function shareBackup(name: string, fetch: () => Promise<Blob>): Promise<void> {
  await showLoadingWhile(async () => {
    const file = new File([await fetch()], `${name}.verolind`, { type: "application/octet-stream" });
    const title = `${name} ${new Date().toLocaleString()}`;
    await CheckLock.instance.suspendWhile(() => shareFiles([file], { title }));
  });
}

/** "verolind.zip" without what follows its first dot. */
export function backupDisplayName(fileName: string): string {
  return fileName.split(".")[0]!;
}
