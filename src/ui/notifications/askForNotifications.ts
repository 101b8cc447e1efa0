import { NotificationService } from "@/platform/NotificationService";
import { CheckLock } from "@/state/CheckLock";
import { lookupText } from "@/text/texts";
import { showConfirmDialog } from "../dialogs/dialogs";

/** Says why notifications are wanted before the browser asks for them. Who has refused them is left in peace. */
export async function askForNotifications(message: string): Promise<boolean> {
  if (NotificationService.permission !== "default") return NotificationService.isEnabled;
  const answer = await showConfirmDialog({
    title: lookupText("hey"),
    message,
    confirmText: lookupText("iWillGrant"),
    dismissText: lookupText("iWillNotGrant"),
  });
  return answer === "ok" && CheckLock.instance.suspendWhile(() => NotificationService.requestPermission());
}
