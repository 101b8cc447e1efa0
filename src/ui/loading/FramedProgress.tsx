import { lookupText } from "@/text/texts";
import { ProgressRingView } from "../charts/ProgressRingView";
import styles from "./spinners.module.css";

/** How much of some longer work is done, from 0 to 1, where it lies over other things. */
export function FramedProgress({ share }: { share: number }) {
  return (
    <div
      className={styles.disc}
      role="progressbar"
      aria-label={lookupText("loading")}
      aria-valuenow={Math.floor(share * 100)}
    >
      <ProgressRingView progress={share} size={72} progressColor="var(--primary-text)" />
    </div>
  );
}
