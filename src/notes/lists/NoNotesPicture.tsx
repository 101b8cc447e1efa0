import { AssetIcon } from "@/ui/pictures/AssetIcon";
import styles from "./NoNotesPicture.module.css";

/** In the place of a list without notes. */
export function NoNotesPicture() {
  return (
    <div className={styles.place}>
      <AssetIcon className={styles.picture} path="images/undraw_learning_2q1h.svg" size={270} />
    </div>
  );
}
