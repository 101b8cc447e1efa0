import { formatDateRange } from "@/text/dates";
import styles from "./DateRangeText.module.css";

interface DateRangeTextProps {
  start: Date | number | null;
  end: Date | number | null;
  /** The reader's date format, one of the stored patterns. */
  pattern: string;
  className?: string;
}

/** From when to when something lasted, as a quiet line. */
export function DateRangeText({ start, end, pattern, className = "" }: DateRangeTextProps) {
  return <div className={`${styles.range} ${className}`}>{formatDateRange(start, end, pattern)}</div>;
}
