import styles from "./ReadingCardBackdrop.module.css";

/** The coloured ground of a reading book's header. It begins above the header, for when the page is pulled down. */
export function ReadingCardBackdrop({ top, height }: { top: number; height: number }) {
  return <span className={styles.ground} style={{ insetBlockStart: top, blockSize: Math.max(height, 0) }} />;
}
