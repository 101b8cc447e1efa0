import type { ReadingSpeedFormat } from "@/model/settings/settingsOptions";
import type { DailyBookStat } from "@/model/stats/dailyBookStats";
import { numberFormatWithFallback } from "@/text/numbers";
import { translate } from "@/text/texts";

type Amounts = Pick<DailyBookStat, "pages" | "percent" | "seconds"> & { read: { pageType: string } };

/** How fast a book was read on a day, in words; empty where it cannot be told. */
export function readingSpeedText(
  { pages, percent, seconds, read }: Amounts,
  format: ReadingSpeedFormat,
): string {
  const amount = pages > 0 ? pages : percent;
  if (seconds <= 0 || amount <= 0) return "";
  const unit = pages <= 0 ? "percent" : read.pageType === "EPISODE" ? "episodes" : "pages";
  const time =
    format === "pagesPerMinute"
      ? ({ name: "Minute", length: 60 } as const)
      : ({ name: "Hour", length: 3600 } as const);
  const speed = numberFormatWithFallback("#,##0.00").format(amount / (seconds / time.length));
  return translate(`stat.${unit}Per${time.name}.formatted`, [speed]);
}
