import { faTriangleExclamation } from "@fortawesome/free-solid-svg-icons";
import { translate, translateCount } from "@/text/texts";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import { postponeBackupRequest } from "./backupReminderTime";

/** Reminds the reader of his last backup, or tells him why he should have one. */
export async function showBackupReminder(days: number | null): Promise<void> {
  await postponeBackupRequest();
  const answer = await showConfirmDialog({
    icon: faTriangleExclamation,
    message:
      days === null
        ? translate("backup.noBackupsInRecently")
        : translateCount("backup.noBackupsInDays", days),
    confirmText: translate("backup.request.go"),
    dismissText: translate("backup.request.title"),
  });
  if (answer === "ok") await pushPage("backup", {});
  else await pushPage("backup_request");
}
