import { lookupText } from "@/text/texts";
import styles from "./PageTurnIndicator.module.css";

/** An open book whose page turns and turns, while something is looked up. */
export function PageTurnIndicator({ color }: { color?: string }) {
  return (
    <div className={styles.book} style={{ color }} role="status" aria-label={lookupText("loading")}>
      <span className={styles.leaf} />
      <span className={styles.leaf} />
    </div>
  );
}
