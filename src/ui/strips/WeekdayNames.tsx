import type { CalendarDayOrder } from "@/model/settings/settingsOptions";
import { weekdayKeys } from "@/model/stats/weekdayKeys";
import { lookupText } from "@/text/texts";
import styles from "./WeekdayNames.module.css";

/** The names of the days above a calendar, in seven equal columns. */
export function WeekdayNames({ order }: { order: CalendarDayOrder }) {
  return (
    <div className={styles.names}>
      {weekdayKeys(order).map((key) => (
        <span key={key} data-sunday={key === "sunday"}>
          {lookupText(key)}
        </span>
      ))}
    </div>
  );
}
