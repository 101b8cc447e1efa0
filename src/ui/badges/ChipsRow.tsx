import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { TapArea } from "../buttons/TapArea";
import { Icon } from "../icons/Icon";
import styles from "./ChipsRow.module.css";

interface ChipsRowProps {
  icon: IconDefinition;
  /** One line that scrolls sideways, in place of as many as are needed. */
  isOneLine?: boolean;
  /** Space at both ends, which chips cross when they scroll. */
  margin?: string;
  /** What the button behind the chips says, which leads to another choice. */
  editLabel: string;
  onEdit: () => void;
  children: ReactNode;
}

/** What a book belongs to, behind the sign of its kind. */
export function ChipsRow({ icon, isOneLine = false, margin, editLabel, onEdit, children }: ChipsRowProps) {
  return (
    <div className={styles.row} data-one-line={isOneLine} style={{ paddingInline: margin }}>
      <Icon icon={icon} size={16} color="var(--text-soft)" className={styles.icon} />
      {children}
      <TapArea className={styles.edit} onTap={onEdit}>
        <span className={styles.label}>{editLabel}</span>
      </TapArea>
    </div>
  );
}
