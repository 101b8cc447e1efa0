import { logError } from "@/platform/log";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import { findDueReupload } from "./findDueReupload";

/** Resolves when the reader may go on to his books. */
export async function offerReupload(): Promise<void> {
  const result = await findDueReupload().catch((error) => logError("The next start looks again", error));
  if (!result) return;
  const answer = await showConfirmDialog({
    title: translate("sync.reuploadDb.request.title"),
    message: translate("sync.reuploadDb.request.message"),
    confirmText: translate("start"),
    dismissText: lookupText("maybeNextTime"),
  });
  if (answer === "ok") await pushPage("sync_reupload", { result });
}
