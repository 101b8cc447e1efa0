import { formatNumberGrouped } from "@/text/numbers";
import { translate } from "@/text/texts";
import { daysBetween } from "../calendarDays";
import type { ReadPauseModel } from "./ReadPauseModel";
import type { ReadRecordModel } from "./ReadRecordModel";

/** How many days a reading has lasted until today, pauses left out. */
export function readDaysText({ start, readPauseList }: ReadRecordModel): string {
  if (start < 1) return dayCountText(0);
  const now = new Date();
  const pauses = readPauseList.filter((pause) => pause.start < now.getTime());
  return dayCountText(daysBetween(new Date(start), now, { inclusive: true }) - pausedDays(pauses));
}

/** How many days a reading took from its start to its end, pauses left out. */
export function readingDaysText(
  start: Date | null,
  pauses: readonly ReadPauseModel[],
  end: Date | null,
): string {
  if (!start || !end) return dayCountText(0);
  const within = pauses.filter((pause) => pause.end < end.getTime());
  return dayCountText(daysBetween(start, end, { inclusive: true }) - pausedDays(within));
}

/** The days between the first and the last of each pause; on these two the book was read. */
function pausedDays(pauses: readonly ReadPauseModel[]): number {
  return pauses.reduce((sum, pause) => sum + Math.max(0, pause.span() - 1), 0);
}

function dayCountText(days: number): string {
  return translate("time.duringDay", [days < 1 ? "?" : formatNumberGrouped(days)]);
}
