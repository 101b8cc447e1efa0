import { formatDurationValue } from "./durations";
import { formatNumberGrouped, numberFormatWithFallback, roundToHundredths, withPercentSign } from "./numbers";
import { translate, translateCount } from "./texts";

interface CountOptions {
  /** An amount ("12 pages") in place of a position ("p. 12"). */
  plural?: boolean;
}

function formatCounted(
  key: "page" | "episode",
  value: number | null,
  { plural = false }: CountOptions,
): string {
  const number = roundToHundredths(value ?? 0);
  if (plural) return translateCount(`page.${key}sFormat`, number);
  // A position that was a percentage before can lie within a page: the book's own place is then that page, too.
  return translate(`page.${key}Format`, [formatNumberGrouped(Math.floor(number))]);
}

export function formatPageValue(value: number | null, options: CountOptions = {}): string {
  return formatCounted("page", value, options);
}

function formatEpisodeValue(value: number | null, options: CountOptions = {}): string {
  return formatCounted("episode", value, options);
}

export function formatPercentValue(value: number | null, withDecimals: boolean): string {
  const percent = roundToHundredths(value ?? 0);
  return withPercentSign(
    withDecimals
      ? numberFormatWithFallback("#,#00.00").format(percent)
      : formatNumberGrouped(Math.floor(percent)),
  );
}

/** A position or an amount in the unit of its page type. */
export function formatProgressValue(
  pageType: string,
  value: number | null,
  withDecimals: boolean,
  options: CountOptions = {},
): string {
  switch (pageType) {
    case "PAGE":
      return formatPageValue(value, options);
    case "PERCENT":
      return formatPercentValue(value, withDecimals);
    case "EPISODE":
      return formatEpisodeValue(value, options);
    case "TIME":
      return formatDurationValue(value, "hms", true);
    default:
      return value === null ? "" : String(value);
  }
}
