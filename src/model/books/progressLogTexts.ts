import { formatDurationValue, formatReadTime } from "@/text/durations";
import { formatNumberGrouped, numberFormatWithFallback } from "@/text/numbers";
import { formatProgressValue } from "@/text/progress";
import { translate } from "@/text/texts";
import type { PageType } from "./PageType";
import { wholePosition } from "./rescale";

/** One step of a reading, as a log of its progress shows it. */
interface ProgressLogEntry {
  /** How long was read; 0 for a step without a timer. */
  seconds: number;
  pageType: PageType;
  /** The position that was reached; null for a step that only has its time. */
  value: number | null;
  valueBefore: number;
}

export interface ProgressLogTexts {
  duration: string;
  value: string;
  /** How far it went on or back: " (+12)". */
  change: string;
}

export function progressLogTexts(entry: ProgressLogEntry, withDecimals: boolean): ProgressLogTexts {
  const { seconds, pageType, value, valueBefore } = entry;
  // The difference of what is shown, also where a log from another unit lies within a page.
  const placeOf = (position: number) => wholePosition(pageType, position);
  return {
    duration: seconds > 0 ? translate("time.for", [formatReadTime(seconds)]) : "",
    value: value === null ? "" : formatProgressValue(pageType, value, withDecimals),
    change: value === null ? "" : changeText(pageType, placeOf(value) - placeOf(valueBefore), withDecimals),
  };
}

function changeText(pageType: string, change: number, withDecimals: boolean): string {
  return ` (${change < 0 ? "-" : "+"}${amountText(pageType, Math.abs(change), withDecimals)})`;
}

function amountText(pageType: string, amount: number, withDecimals: boolean): string {
  if (pageType === "TIME") return formatDurationValue(amount, "hms", true);
  if (pageType === "PERCENT" && withDecimals) return numberFormatWithFallback("#00.00").format(amount);
  return formatNumberGrouped(Math.trunc(amount));
}
