import { lazyExtra } from "@/ui/lazyExtra";
import styles from "./YearBadge.module.css";

// The patterns are many, and the home page needs them only for readers of some years.
const PatternPainter = lazyExtra(async () => (await import("@/ui/patterns/PatternPainter")).PatternPainter);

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
