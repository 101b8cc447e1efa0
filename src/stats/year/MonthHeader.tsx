/*
 * Sets a month's label and its ready-made value text on either side of a line. Children come last,
 * where MonthList puts its optional action.
 */
import type { ReactNode } from "react";
import type { MonthlyItem } from "@/model/stats/months";
import styles from "./MonthHeader.module.css";

/** Above what happened in one month of the year. */
export function MonthHeader({ month, children }: { month: MonthlyItem; children?: ReactNode }) {
  return (
    <div className={styles.header}>
      <h2>{month.label}</h2>
      <span className={styles.line} />
      <span className={styles.value}>{month.valueText}</span>
      {children}
    </div>
  );
}
