import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog } from "./dialogs";

/** Asks before the reader loses what he entered on a page. */
export async function confirmLeaving(): Promise<boolean> {
  const answer = await showConfirmDialog({
    title: lookupText("hey"),
    message: translate("books.input.leave.message"),
    confirmText: translate("books.input.leave.confirm"),
    dismissText: translate("books.input.leave.stay"),
  });
  return answer === "ok";
}
