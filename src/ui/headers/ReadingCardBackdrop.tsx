import styles from "./ReadingCardBackdrop.module.css";

/**
 * The coloured ground of a reading book's header. It fills the box that it is in, and begins `overlap` pixels above
 * it, for when the page is pulled down.
 */
export function ReadingCardBackdrop({ overlap = 0 }: { overlap?: number }) {
  return <span className={styles.ground} style={{ insetBlockStart: -overlap }} />;
}
