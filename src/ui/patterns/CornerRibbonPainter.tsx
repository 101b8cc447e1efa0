import styles from "./corners.module.css";

/** A band across the bottom corner at the reading direction's end of the box it is in. */
export function CornerRibbonPainter({ color = "var(--secondary)" }: { color?: string }) {
  return <span className={styles.ribbon} style={{ background: color }} />;
}
