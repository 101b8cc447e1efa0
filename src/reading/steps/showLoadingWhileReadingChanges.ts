import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { restartApp } from "@/state/restartApp";
import { TempBookRepo } from "@/storage/books/TempBookRepo";
import { lookupText, translate } from "@/text/texts";
import { showLoadingDialog, showMessageDialog } from "@/ui/dialogs/dialogs";

/**
 * Runs a change of a book's readings under the loading overlay. Resolves with nothing when it failed, once the reader
 * knows. A change that may have been stored in part is finished by a new start: until then nothing else can be done.
 */
export async function showLoadingWhileReadingChanges<R>(change: () => Promise<R>): Promise<R | undefined> {
  const loading = showLoadingDialog();
  const countWaiting = async () => (await locate(TempBookRepo).load()).length;
  // Others may have waited for room since an earlier start.
  const before = await countWaiting().catch(() => 0);
  try {
    const result = await change();
    loading.close();
    return result;
  } catch (error) {
    logError("The readings of a book could not be changed", error);
    // When not even that can be read, a new start is the way out as well.
    const isHalfDone = await countWaiting().then(
      (count) => count > before,
      () => true,
    );
    if (isHalfDone) {
      await showMessageDialog(lookupText("errorAndRestartApp"), {
        buttonText: translate("restartApp"),
        dismissible: false,
        closeOnConfirm: false,
        onConfirm: restartApp,
      });
    } else {
      loading.close();
      await showMessageDialog(translate("navigation.workFailed"));
    }
  }
}
