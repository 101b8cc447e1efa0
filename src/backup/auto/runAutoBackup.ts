import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { SettingsBloc } from "@/state/SettingsBloc";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { lookupText, translate } from "@/text/texts";
import { failureMessage, showMessageDialog } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import { pushPage } from "@/ui/navigation/navigator";
import { BackupException } from "../cloud/BackupException";
import type { BackupStore } from "../cloud/BackupStore";
import { postponeBackupRequest } from "../reminder/backupReminderTime";
import { connectedStore } from "./connectedStore";

const HOUR_MS = 60 * 60 * 1000;

/** Makes the backup that is due. Whatever comes of it, the next one has its time. */
export async function runAutoBackup(): Promise<void> {
  const { autoBackupDurationInHours, autoBackupMaxCount } = locate(SettingsBloc).settings;
  try {
    const store = await connectedStore();
    if (!store) throw new BackupException("402", lookupText("backupSignInNeeded"));
    await store.add("auto_backups");
    await prune(store, autoBackupMaxCount);
    await postponeBackupRequest();
    showSnackMessage(lookupText("autoBackupSuccess"));
  } catch (error) {
    await tellFailure(error);
  } finally {
    const next = Date.now() + autoBackupDurationInHours * HOUR_MS;
    await locate(PreferencesRepo).setInt("next_auto_backup_time", next);
  }
}

/** The backup is there, so this is no failure of it. */
async function prune(store: BackupStore, keep: number): Promise<void> {
  try {
    for (const file of (await store.list("auto_backups")).slice(keep)) await store.delete(file);
  } catch (error) {
    logError("Older automatic backups are still there", error);
  }
}

async function tellFailure(error: unknown): Promise<void> {
  logError("AutoBackupResult.fail() error =", error);
  const needsAccount = error instanceof BackupException && error.code === "402";
  const isVague = error instanceof BackupException && error.code === "200";
  const hint = (!isVague && failureMessage(error)) || lookupText("checkInternetConnection");
  const answer = await showMessageDialog(`${lookupText("autoBackupFail")}\n(${hint})`);
  if (answer === "ok" && needsAccount) void pushPage("backup", {});
}

/** An account with us keeps everything safe already. The reader may switch it on again. */
export async function disableAutoBackup(): Promise<void> {
  const settings = locate(SettingsBloc);
  settings.setUnsaved("autoBackupEnabled", false);
  await settings.update();
  await locate(PreferencesRepo).setBool("forced_to_disable_auto_backup", true);
  await showMessageDialog(translate("backup.disableAutoBackup"));
}
