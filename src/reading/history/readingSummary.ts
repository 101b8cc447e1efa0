import { faClock } from "@fortawesome/free-regular-svg-icons";
import { faGaugeHigh, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { PageType } from "@/model/books/PageType";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { readingSpeedPerMinute } from "@/model/books/readingSpeed";
import type { ReadingSpeedFormat } from "@/model/settings/settingsOptions";
import { formatReadTime } from "@/text/durations";
import { numberFormatWithFallback } from "@/text/numbers";
import type { TextKeyIn } from "@/text/textKeys";
import { translate } from "@/text/texts";

interface ReadingFigure {
  icon: IconDefinition;
  label: string;
  value: string;
}

type SpeedKey = TextKeyIn<"stat"> extends infer K ? (K extends `${infer Name}.avg` ? Name : never) : never;

/** What a page type's speed is counted in; a book that plays has none. */
const UNITS: Partial<
  Record<PageType, { many: "pages" | "percent" | "episodes"; one: "Page" | "Percent" | "Episode" }>
> = {
  PAGE: { many: "pages", one: "Page" },
  PERCENT: { many: "percent", one: "Percent" },
  EPISODE: { many: "episodes", one: "Episode" },
};

/** What the timed sessions of a reading tell: how long it took so far, and how fast it went. */
export function readingSummary(read: ReadRecordModel, format: ReadingSpeedFormat): ReadingFigure[] {
  const figures: ReadingFigure[] = [];
  const seconds = read.readTimerList.reduce((sum, log) => sum + log.elapsedSec, 0);
  if (seconds > 0) {
    figures.push({
      icon: faClock,
      label: translate("readTimer.totalReadTime"),
      value: formatReadTime(seconds),
    });
  }
  const speed = readingSpeedPerMinute(read);
  const unit = UNITS[read.pageType];
  if (speed <= 0 || !unit) return figures;
  const [per, amount] =
    format === "pagesPerMinute" ? (["Minute", speed] as const) : (["Hour", speed * 60] as const);
  const add = (key: SpeedKey, value: number) =>
    figures.push({
      icon: faGaugeHigh,
      label: translate(`stat.${key}.avg`),
      value: numberFormatWithFallback("#,##0.00").format(value),
    });
  add(`${unit.many}Per${per}`, amount);
  add(`minutesPer${unit.one}`, 1 / speed);
  return figures;
}
