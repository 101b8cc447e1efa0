import { AppTab } from "@/platform/AppTab";
import { locate } from "@/platform/locator";
import { MainDatabase } from "@/storage/databases";
import { lookupText, translate } from "@/text/texts";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { makeAndHandOver } from "@/ui/dialogs/handOverFile";

/** Lets the reader send his database to whoever looks into a problem. A mail from a page can't carry it. */
export async function reportBug(): Promise<void> {
  const answer = await showConfirmDialog({
    title: translate("problems.reportBugs.title"),
    message: translate("problems.reportBugs.cannotSendMail"),
    confirmText: lookupText("yes"),
    dismissText: lookupText("noWaitAMinute"),
  });
  if (answer === "ok") await makeAndHandOver(copyDatabase);
}

async function copyDatabase() {
  const bytes = await locate(AppTab).databases.read(locate(MainDatabase).path);
  const file = new File([bytes], `Verolind_bug_${Date.now()}.db`, { type: "application/octet-stream" });
  return { file, title: translate("problems.reportBugs.title") };
}
