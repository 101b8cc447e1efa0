import type { ReactNode } from "react";
import type { SteppedMotion } from "./SteppedMotion";
import styles from "./SteppedMotionView.module.css";

/** A row that climbs step by step, to make room for the next one below it. The screen moves it by its `motion`. */
export function SteppedMotionView({ motion, children }: { motion: SteppedMotion; children: ReactNode }) {
  return (
    <div
      ref={(element) => {
        motion.element = element;
      }}
      className={styles.view}
      style={motion.look}
    >
      {children}
    </div>
  );
}
