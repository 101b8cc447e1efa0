import type { ReactNode } from "react";
import styles from "./CardStrip.module.css";

/** Cards side by side, each almost as wide as the page: the next one looks in. */
export function CardStrip({ children }: { children: ReactNode }) {
  return <div className={styles.strip}>{children}</div>;
}
