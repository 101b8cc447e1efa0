import { translate, translateCount } from "@/text/texts";

/** How long a streak is, in days or weeks; an encouraging word while there is none. */
export function streakLengthText(count: number, isWeekly: boolean): string {
  if (count === 0) return translate("streak.none");
  return translateCount(isWeekly ? "time.weeks" : "time.days", count);
}
