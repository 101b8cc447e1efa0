import { type CSSProperties, useEffect, useReducer } from "react";
import styles from "./AnimatedProgressBar.module.css";

interface AnimatedProgressBarProps {
  /** From 0 to 1. */
  value: number;
  /** How long a change takes, in milliseconds. */
  duration?: number;
  /** Lets the bar start empty and fill after this time. Without it, the value stands there at once. */
  delay?: number;
  curve?: string;
  color?: string;
  trackColor?: string;
  height?: number;
  radius?: number;
  /** Needed only where no text beside it says the same. */
  label?: string;
}

export function AnimatedProgressBar(props: AnimatedProgressBarProps) {
  const {
    value,
    duration = 400,
    delay = 0,
    curve,
    color,
    trackColor,
    height = 4,
    radius = height,
    label,
  } = props;
  const [isStarted, start] = useReducer(() => true, delay === 0);
  useEffect(() => {
    if (isStarted) return;
    const timer = setTimeout(start, delay);
    return () => clearTimeout(timer);
  }, [isStarted, delay]);

  // What is no number counts as nothing.
  const share = value > 0 ? Math.min(value, 1) : 0;
  const semantics = label
    ? { role: "progressbar", "aria-label": label, "aria-valuenow": Math.floor(share * 100) }
    : { "aria-hidden": true };
  return (
    <div
      {...semantics}
      className={styles.track}
      style={{ background: trackColor, blockSize: height, borderRadius: radius }}
    >
      <div
        className={styles.bar}
        style={
          {
            background: color,
            "--missing": isStarted ? 1 - share : 1,
            transitionDuration: `${duration}ms`,
            transitionTimingFunction: curve,
          } as CSSProperties
        }
      />
    </div>
  );
}
