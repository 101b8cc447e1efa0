import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { Icon } from "@/ui/icons/Icon";
import styles from "./ChipsRow.module.css";

interface ChipsRowProps {
  icon: IconDefinition;
  /** One line that scrolls sideways, in place of as many as are needed. */
  isOneLine: boolean;
  children: ReactNode;
}

/** What a book belongs to, behind the sign of its kind. */
export function ChipsRow({ icon, isOneLine, children }: ChipsRowProps) {
  return (
    <div className={styles.row} data-one-line={isOneLine}>
      <Icon icon={icon} size={16} color="var(--text-soft)" className={styles.icon} />
      {children}
    </div>
  );
}
