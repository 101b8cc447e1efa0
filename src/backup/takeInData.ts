import { restartApp } from "@/state/restartApp";
import { lookupText } from "@/text/texts";
import { showConfirmDialog, showLoadingWhile } from "@/ui/dialogs/dialogs";

/** Runs a restore, an import or a merge, and starts the app anew on what it brought. When it fails, the reader is told. */
export async function takeInData(
  work: (tellShare: (share: number) => void) => Promise<unknown>,
): Promise<void> {
  if (await showLoadingWhile(work, lookupText("backupFailToRestore"))) restartApp();
}

export async function confirmRestore(message = lookupText("backupRestoreConfirm")): Promise<boolean> {
  const answer = await showConfirmDialog({
    title: lookupText("hey"),
    message,
    confirmText: lookupText("restore"),
    dismissText: lookupText("noWaitAMinute"),
  });
  return answer === "ok";
}
