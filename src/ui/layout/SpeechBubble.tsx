import type { ReactNode } from "react";
import styles from "./SpeechBubble.module.css";

/** A few words about what stands above them. */
export function SpeechBubble({ children }: { children: ReactNode }) {
  return (
    <div className={styles.bubble}>
      <div className={styles.tail} />
      <div className={styles.body}>{children}</div>
    </div>
  );
}
