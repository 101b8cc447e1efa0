import { PatternPainter } from "@/ui/patterns/PatternPainter";
import styles from "./YearBadge.module.css";

/** A year on the pattern that belongs to it. */
export function YearBadge({ year }: { year: number }) {
  return (
    <span className={styles.badge}>
      <span className={styles.pattern}>
        <PatternPainter seed={year} />
      </span>
      <strong className={styles.number}>{year}</strong>
    </span>
  );
}
