import { startOfMonth, startOfYear } from "../stats/dateRanges";
import { readingDayStart } from "../stats/readingDays";
import type { GoalPeriod } from "./GoalModel";

/** When the period of a goal that holds a date began. */
export function goalPeriodStart(period: GoalPeriod, date: Date): Date {
  if (period === "monthly") return startOfMonth(date.getFullYear(), date.getMonth() + 1);
  if (period === "yearly") return startOfYear(date.getFullYear());
  return readingDayStart(date);
}
