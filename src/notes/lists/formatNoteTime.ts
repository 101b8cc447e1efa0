import type { SettingsModel } from "@/model/settings/SettingsModel";
import { localizedDateFormat, timePattern } from "@/text/dates";

/** Day and time of day, as the reader writes them. */
export function formatNoteTime(
  milliseconds: number,
  { dateFormat, timeFormat24 }: Pick<SettingsModel, "dateFormat" | "timeFormat24">,
): string {
  const time = new Date(milliseconds);
  return `${localizedDateFormat(dateFormat)(time)} ${localizedDateFormat(timePattern(timeFormat24))(time)}`;
}
