import { locate } from "@/platform/locator";
import { restartApp } from "@/state/restartApp";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog, showLoadingWhile, showMessageDialog } from "@/ui/dialogs/dialogs";
import { replaceAllPages } from "@/ui/navigation/navigator";
import { keepCopyOfAccount, leaveErasedAccount } from "./DeleteAccountUseCase";

/** Another device has replaced the account's data. Who waits with them gets them at the next start. */
export async function offerNewData(): Promise<void> {
  const answer = await showConfirmDialog({
    message: translate("sync.dbVersionChanged"),
    confirmText: lookupText("yes"),
    dismissText: lookupText("maybeNextTime"),
  });
  if (answer !== "ok") return;
  // Where the account was put back to an earlier state, both keep what they have.
  if (await locate(InitialSyncResultRepo).merge.load()) void replaceAllPages("sync_initial_merge");
  else void replaceAllPages("sync_initial_download", { uploadLocalBackup: false });
}

/** The reader has deleted his account on another device: here a copy of his books stays. */
export async function followDeletion(): Promise<void> {
  await locate(SyncEventBus).stop();
  // Without a copy nothing may go.
  if (!(await showLoadingWhile(keepCopyOfAccount))) return;
  await showMessageDialog(translate("userInfo.deleteAccount.deletedByAnotherDevice"));
  await showLoadingWhile(leaveErasedAccount);
  restartApp();
}
