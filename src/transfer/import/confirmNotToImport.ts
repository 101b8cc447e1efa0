import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";

/** Asks before the reader leaves a file whose books are not all on the shelf yet. */
export async function confirmNotToImport(): Promise<boolean> {
  const answer = await showConfirmDialog({
    title: lookupText("hey"),
    message: translate("import.confirmToNotImport"),
    dismissText: lookupText("noWaitAMinute"),
  });
  return answer === "ok";
}
