import { daysBetween } from "@/model/calendarDays";
import { formatDayKey } from "@/model/stats/readingDays";
import type { ReadDays } from "@/model/stats/weeks";
import styles from "./DotCalendar.module.css";

const COLUMNS = 28;
const DOT = 12;
const ROW = 20;

/** A year in dots, with those filled on which something was read. */
export function DotCalendar({ year, days }: { year: number; days: ReadDays }) {
  const count = daysBetween(new Date(year, 0, 1), new Date(year + 1, 0, 1));
  const rows = Math.ceil(count / COLUMNS);
  return (
    <svg className={styles.year} viewBox={`0 0 ${COLUMNS * DOT} ${rows * ROW - 8}`} aria-hidden="true">
      {Array.from({ length: count }, (_, day) => (
        <circle
          key={String(day)}
          cx={(day % COLUMNS) * DOT + DOT / 2}
          cy={Math.floor(day / COLUMNS) * ROW + DOT / 2}
          r="4.5"
          data-read={days.has(formatDayKey(new Date(year, 0, 1 + day)))}
        />
      ))}
    </svg>
  );
}
