import { ConnectivityService } from "@/platform/ConnectivityService";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { AppEventBus } from "@/state/eventBuses";
import { SettingsBloc } from "@/state/SettingsBloc";
import { UserBloc } from "@/state/UserBloc";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { isBackupRequestDue } from "../reminder/backupReminderTime";
import { connectedStore } from "./connectedStore";

declare module "@/state/eventBuses" {
  interface AppEvents {
    autoBackupDisabled: object;
    autoBackupDue: object;
    /** With the age of the last backup; null when there is none. */
    backupReminder: { days: number | null };
  }
}

const DAY_MS = 24 * 60 * 60 * 1000;

/** Looks whether a backup is to be made now, or the reader to be reminded of one. Answers whether he is shown something. */
export async function checkBackups(): Promise<boolean> {
  const events = locate(AppEventBus);
  const preferences = locate(PreferencesRepo);
  const { autoBackupEnabled } = locate(SettingsBloc).settings;
  const { isSignedIn } = locate(UserBloc);
  if (autoBackupEnabled && isSignedIn && !(await preferences.getBool("forced_to_disable_auto_backup"))) {
    events.send({ type: "autoBackupDisabled" });
    return true;
  }
  const next = (await preferences.getInt("next_auto_backup_time")) ?? 0;
  if (autoBackupEnabled && locate(ConnectivityService).isConnected() && next < Date.now()) {
    events.send({ type: "autoBackupDue" });
    return true;
  }
  if (isSignedIn || !(await isBackupRequestDue())) return false;
  const last = await lastBackupTime();
  const days = last === null ? null : Math.floor((Date.now() - last) / DAY_MS);
  if (days === 0) return false;
  events.send({ type: "backupReminder", days });
  return true;
}

/** Null when there is none, or nobody can say. */
async function lastBackupTime(): Promise<number | null> {
  try {
    const [newest] = (await (await connectedStore())?.list()) ?? [];
    return newest?.createdAt ?? null;
  } catch (error) {
    logError("e =", error);
    return null;
  }
}
