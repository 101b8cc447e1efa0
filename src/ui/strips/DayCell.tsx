import { type CSSProperties, memo } from "react";
import { readingDayStart } from "@/model/stats/readingDays";
import { weekdayKeys } from "@/model/stats/weekdayKeys";
import { localizedDateFormat } from "@/text/dates";
import { formatPercentValue } from "@/text/progress";
import { lookupText, translate } from "@/text/texts";
import { RisingArc } from "../charts/RisingArc";
import styles from "./DayCell.module.css";

export interface StripDay {
  /** The start of a reading day. */
  day: Date;
  /** Whether something was read or noted. */
  hasActivity: boolean;
  /** The share of the daily goal that was reached. */
  goalRatio: number;
}

interface DayCellProps {
  entry: StripDay;
  place: number;
  isSelected: boolean;
  isReachable: boolean;
}

/** One day of the strip, which hears of its taps. */
export const DayCell = memo(function DayCell({ entry, place, isSelected, isReachable }: DayCellProps) {
  const { day, hasActivity } = entry;
  const ratio = Math.min(entry.goalRatio, 1);
  const weekday = lookupText(weekdayKeys("mondayFirst")[(day.getDay() + 6) % 7]!);

  const words = [
    weekday,
    localizedDateFormat("yMMMd")(day),
    hasActivity && translate("stat.daily.active"),
    ratio > 0 && formatPercentValue(entry.goalRatio * 100, false),
  ];
  return (
    // biome-ignore lint/a11y/useSemanticElements: hundreds of days share one place in the order of the tab key
    <button
      type="button"
      role="radio"
      aria-checked={isSelected}
      aria-label={words.filter(Boolean).join(", ")}
      tabIndex={isReachable ? 0 : -1}
      className={styles.cell}
      data-future={day > readingDayStart(new Date()) || undefined}
      data-day={day.getTime()}
      style={{ insetInlineStart: place }}
    >
      <span className={styles.weekday} style={{ "--letters": weekday.length } as CSSProperties}>
        {weekday}
      </span>
      <span className={styles.dot} data-active={hasActivity || undefined} />
      <span className={styles.date}>
        {day.getDate()}
        <svg className={styles.ring} viewBox="-16 -16 32 32" aria-hidden="true">
          <RisingArc r="12" filled={ratio} />
        </svg>
      </span>
    </button>
  );
});
