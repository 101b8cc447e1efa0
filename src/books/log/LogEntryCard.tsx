/*
 * Draws one log entry as a bordered card: a menu button, the optional header, the facts as a
 * definition list, then the children. The card changes nothing itself. The choice made in the menu
 * calls one of the two callbacks, and the caller does the editing or deleting. Facts with an empty
 * value are dropped while rendering, so a caller can pass all its fields without checking which
 * are filled.
 */
import { faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faEllipsisVertical, faPen } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { lookupText } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { CardBox } from "@/ui/cards/CardBox";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import styles from "./LogEntryCard.module.css";

interface LogFact {
  /**
   * Also the React key of its row, so labels must differ within one card.
   */
  label: string;
  /** Without one the fact is left out. */
  value: string;
  /**
   * Makes the value bold as well.
   */
  color?: string;
}

interface LogEntryCardProps {
  facts: readonly LogFact[];
  /** Of the border, for an entry that asks for something. */
  markColor?: string;
  onEdit: () => void;
  onDelete: () => void;
  /** Stands above and below the facts. */
  header?: ReactNode;
  children?: ReactNode;
}

/** One purchase or rental: what is known of it, and the menu that changes it. */
export function LogEntryCard({ facts, markColor, onEdit, onDelete, header, children }: LogEntryCardProps) {
  async function showMenu(): Promise<void> {
    // The options carry the callbacks themselves as values, so the sheet resolves to the function
    // that is to run.
    const task = await showListPickerSheet({
      title: lookupText("selectTask"),
      options: [
        { value: onEdit, title: lookupText("edit"), icon: faPen },
        { value: onDelete, title: lookupText("delete"), icon: faTrashCan },
      ],
    });
    // Without a choice there is no function, and nothing runs.
    task?.();
  }
  return (
    <CardBox className={styles.card} radius={16} style={{ borderColor: markColor }}>
      <IconTapButton
        className={styles.menu}
        icon={faEllipsisVertical}
        size={16}
        color="var(--text-soft)"
        label={lookupText("selectTask")}
        onTap={showMenu}
      />
      {header}
      <dl className={styles.facts}>
        {facts
          .filter(({ value }) => value !== "")
          .map(({ label, value, color }) => (
            <div key={label} className={styles.fact}>
              <dt className={styles.label}>{label}</dt>
              <dd className={styles.value} style={color ? { color, fontWeight: 700 } : undefined}>
                <bdi>{value}</bdi>
              </dd>
            </div>
          ))}
      </dl>
      {children}
    </CardBox>
  );
}
