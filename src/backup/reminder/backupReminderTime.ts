import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { PreferencesRepo } from "@/storage/PreferencesRepo";

const NEXT_TIME = "backup_request_ts";
const DAY_MS = 24 * 60 * 60 * 1000;
const FIRST_DELAY_DAYS = 14;

/** The first question sets the first time. */
export async function isBackupRequestDue(): Promise<boolean> {
  const next = await locate(PreferencesRepo).getInt(NEXT_TIME);
  if (next === null) await setNextTime(FIRST_DELAY_DAYS);
  return next !== null && next - Date.now() < 1000;
}

/** After a backup, or a reminder, the reader is left in peace for a while. */
export function postponeBackupRequest(): Promise<void> {
  return setNextTime(locate(SettingsBloc).settings.backupRequestDurationInDays);
}

async function setNextTime(days: number): Promise<void> {
  await locate(PreferencesRepo).setInt(NEXT_TIME, Date.now() + days * DAY_MS);
}
