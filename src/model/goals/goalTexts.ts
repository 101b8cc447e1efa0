import { bookCountText } from "@/text/bookCountText";
import { formatReadTime } from "@/text/durations";
import { formatNumberGrouped } from "@/text/numbers";
import { formatPageValue, formatPercentValue } from "@/text/progress";
import { translate } from "@/text/texts";
import type { GoalUnit } from "./GoalModel";

/** An amount in the unit of a goal. */
export function formatGoalValue(unit: GoalUnit, amount: number, withDecimals: boolean): string {
  const value = Number.isFinite(amount) ? amount : 0;
  switch (unit) {
    case "bookCount":
      return bookCountText(Math.trunc(value));
    case "time":
      return formatReadTime(value);
    case "page":
      return formatPageValue(Math.floor(value), { plural: true });
    case "percent":
      return formatPercentValue(value, withDecimals);
    default:
      // Another version of the app may know more.
      return formatNumberGrouped(Math.trunc(value));
  }
}

export function haveReadText(unit: GoalUnit, amount: number, withDecimals: boolean): string {
  return translate("goal.haveRead", [formatGoalValue(unit, amount, withDecimals)]);
}
