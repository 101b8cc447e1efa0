import { type CSSProperties, useState } from "react";
import styles from "./RollingNumber.module.css";
import { rollingParts } from "./rollingParts";

/** A count whose changes roll in: from below when it grows, from above when it falls. */
export function RollingNumber({ value, duration = 500 }: { value: number; duration?: number }) {
  const [{ from, to }, setRoll] = useState({ from: value, to: value });
  // A change that comes while it rolls waits for its turn.
  if (from === to && to !== value) setRoll({ from: to, to: value });
  const { still, before, after } = rollingParts(from, to);
  return (
    <span className={styles.number} style={{ "--duration": `${duration}ms` } as CSSProperties}>
      {still}
      {after && (
        <span className={styles.window} data-direction={to > from ? "up" : "down"}>
          <span className={styles.before} aria-hidden="true">
            {before}
          </span>
          <span className={styles.after} onAnimationEnd={() => setRoll({ from: to, to })}>
            {after}
          </span>
        </span>
      )}
    </span>
  );
}
