import { faCircleCheck } from "@fortawesome/free-solid-svg-icons";
import styles from "./CheckDot.module.css";
import { Icon } from "./Icon";

/** Marks what is chosen in a list. The row around it says so to a screen reader. */
export function CheckDot({ size, isMarked }: { size: number; isMarked: boolean }) {
  return (
    <span className={styles.dot} style={{ inlineSize: size, blockSize: size }}>
      <Icon className={isMarked ? styles.marked : styles.unmarked} icon={faCircleCheck} size={size} />
    </span>
  );
}
