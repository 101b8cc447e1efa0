import { faCheck } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties } from "react";
import { Icon } from "@/ui/icons/Icon";
import styles from "./StreakCheckMark.module.css";

/** A day that turns over to a check mark, in its turn; an unchecked one stays an empty circle. */
export function StreakCheckMark({ isChecked, delay }: { isChecked: boolean; delay: number }) {
  if (!isChecked) return <span className={styles.open} />;
  return (
    <span className={styles.mark} style={{ "--delay": `${delay}ms` } as CSSProperties}>
      <span className={styles.ripple} />
      <span className={styles.turning}>
        <span className={styles.open} />
        <span className={styles.checked}>
          <Icon icon={faCheck} size={12} />
        </span>
      </span>
    </span>
  );
}
