import type { CSSProperties, ReactNode } from "react";
import styles from "./PerspectiveEntrance.module.css";

interface PerspectiveEntranceProps {
  children: ReactNode;
  /** How it begins: leaning back by degrees, smaller and as faint as that, and pixels below its place. */
  tilt?: number;
  scale?: number;
  shift?: number;
  /** Milliseconds. */
  delay?: number;
}

/** Rises into its place from a distance. */
export function PerspectiveEntrance(props: PerspectiveEntranceProps) {
  const { children, tilt = 0, scale = 1, shift = 0, delay = 0 } = props;
  const begin = { "--tilt": `${tilt}deg`, "--scale": scale, "--shift": `${shift}px` } as CSSProperties;
  return (
    <div className={styles.child} style={{ ...begin, animationDelay: `${delay}ms` }}>
      {children}
    </div>
  );
}
