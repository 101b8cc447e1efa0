import { locate } from "@/platform/locator";
import { restartApp } from "@/state/restartApp";
import { DeleteLocalUserDataUseCase } from "@/storage/copies/DeleteLocalUserDataUseCase";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { translate } from "@/text/texts";
import { showLoadingWhile } from "@/ui/dialogs/dialogs";
import { showTypedNumberConfirmSheet } from "@/ui/sheets/showTypedNumberConfirmSheet";

/** Lets a reader without an account begin with an empty shelf. */
export async function resetData(): Promise<void> {
  const [title, message] = [translate("resetData.button"), translate("resetData.confirmMessage")];
  if (!(await showTypedNumberConfirmSheet({ title, message }))) return;
  const isDone = await showLoadingWhile(async () => {
    await locate(SyncEventBus).stop();
    await locate(DeleteLocalUserDataUseCase).call();
  });
  if (isDone) restartApp();
}
