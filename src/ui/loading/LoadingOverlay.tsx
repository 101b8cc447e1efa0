import type { ReactNode } from "react";
import styles from "./LoadingOverlay.module.css";
import { LoadingSpinner } from "./spinners";

/** Blurs what lies behind while work runs that must not be disturbed. Whoever opened it closes it. */
export function LoadingOverlay({ indicator = <LoadingSpinner /> }: { indicator?: ReactNode }) {
  return <div className={styles.overlay}>{indicator}</div>;
}
