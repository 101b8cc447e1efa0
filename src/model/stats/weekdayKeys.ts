import type { ShortTextKey } from "@/text/textKeys";
import type { CalendarDayOrder } from "../settings/settingsOptions";

const FROM_MONDAY = ["monday", "tuesday", "wednesday", "thursday", "friday", "saturday", "sunday"] as const;

/** The names of the weekdays, for `lookupText`, in the order of a week. */
export function weekdayKeys(order: CalendarDayOrder): readonly ShortTextKey[] {
  return order === "mondayFirst" ? FROM_MONDAY : [FROM_MONDAY[6], ...FROM_MONDAY.slice(0, 6)];
}
