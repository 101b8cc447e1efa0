import { faCaretUp } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties, ReactNode } from "react";
import { Icon } from "../icons/Icon";
import styles from "./ProgressMarker.module.css";

interface ProgressMarkerProps {
  /** From 0 to 1. */
  fraction: number;
  /** The bar that it points at. */
  children: ReactNode;
}

/** A large arrow that points at a place on a bar, and never beyond its ends. */
export function ProgressMarker({ fraction, children }: ProgressMarkerProps) {
  return (
    <div className={styles.place} style={{ "--fraction": fraction } as CSSProperties}>
      {children}
      <Icon className={styles.marker} icon={faCaretUp} size={48} />
    </div>
  );
}
