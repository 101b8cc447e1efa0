import { lookupText } from "@/text/texts";
import styles from "./spinners.module.css";

/** The ring that turns while something loads, for the middle of a page. */
export function LoadingSpinner() {
  return (
    <div className={styles.place} role="status" aria-label={lookupText("loading")}>
      <Ring stroke={10} size={64} />
    </div>
  );
}

/** The same on a soft disc, where it lies over other things. */
export function FramedSpinner() {
  return (
    <div className={styles.disc} role="status" aria-label={lookupText("loading")}>
      <Ring className={styles.fast} stroke={5} size={50} />
    </div>
  );
}

/** For the place in a list where more is on its way. */
export function SmallSpinner() {
  return <Ring stroke={3} size={24} />;
}

function Ring({ className = "", stroke, size }: { className?: string; stroke: number; size: number }) {
  const circle = { cx: size / 2, cy: size / 2, r: (size - stroke) / 2, strokeWidth: stroke, pathLength: 100 };
  return (
    <svg className={`${styles.ring} ${className}`} width={size} height={size} aria-hidden="true">
      <circle {...circle} className={styles.track} />
      <circle {...circle} className={styles.arc} strokeDasharray="28 72" />
    </svg>
  );
}
