/*
 * Turns labelled values into slices that are ready to draw, each with a text and a colour. The
 * first five entries keep their order and a slice each, and the values after them are summed into
 * one more. Nothing is sorted here, so the order of the entries decides which ones are named.
 */
import { formatReadTime } from "@/text/durations";
import { formatNumberCompact, formatNumberGrouped, withPercentSign } from "@/text/numbers";
import { translate } from "@/text/texts";

/** One part of a whole, as charts draw it. */
export interface ChartSlice {
  value: number;
  valueText: string;
  label: string;
  color: string;
}

export type ChartValue = Pick<ChartSlice, "value" | "label">;
export type ChartValueType = "whole" | "decimal" | "percent" | "duration";

/**
 * One colour more than NAMED, the last for the summed slice; raising NAMED needs another colour
 * here.
 */
const PALETTE = ["#4281B3", "#42B2AC", "#B24280", "#B27342", "#B2AC42", "#9E9E9E"];
/** Those that follow are one slice together. */
const NAMED = 5;

export function buildChartSlices(
  entries: readonly ChartValue[],
  type: ChartValueType = "whole",
): ChartSlice[] {
  const total = entries.reduce((sum, { value }) => sum + value, 0);
  const rest = entries.slice(NAMED).reduce((sum, { value }) => sum + value, 0);
  const slices = entries.slice(0, NAMED);
  // `slice` made a new array, so this push leaves the caller's entries alone.
  if (rest > 0) slices.push({ value: rest, label: translate("etc") });
  return slices.map(({ value, label }, index) => ({
    value,
    valueText: valueText(value, total, type),
    label,
    color: PALETTE[index]!,
  }));
}

function valueText(value: number, total: number, type: ChartValueType): string {
  switch (type) {
    case "duration":
      return formatReadTime(value);
    case "percent":
      // Cut, not rounded: three equal values show 33 each, so the texts may add up to less than
      // 100.
      return total > 0 ? withPercentSign(formatNumberGrouped(Math.trunc((value / total) * 100))) : "0";
    case "decimal":
      return formatNumberCompact(value);
    default:
      return formatNumberGrouped(Math.trunc(value));
  }
}
