/*
 * Frames a log with its add button and puts the entries, given as children, below it. The compact
 * form has a heading, a dividing line and an icon button. The other form has a text button alone
 * and no heading, which suits a page whose title already names the log.
 */
import { faPlus } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { IconTextButton } from "@/ui/buttons/IconTextButton";
import { Icon } from "@/ui/icons/Icon";
import { AppDivider } from "@/ui/layout/AppDivider";
import styles from "./LogSection.module.css";

interface LogSectionProps {
  /** The keys of its texts begin with it. */
  name: "books.purchases" | "books.rentals";
  isCompact?: boolean;
  onAdd: () => void;
  children: ReactNode;
}

/** What happened to a book time and again, and the way to add to it. */
export function LogSection({ name, isCompact, onAdd, children }: LogSectionProps) {
  // For `books.rentals` this looks up `books.rentals.add`. Both forms of the button take it as
  // their label.
  const addText = translate(`${name}.add`);
  return (
    <div className={styles.section}>
      {isCompact ? (
        <div className={styles.header}>
          <h2 className={styles.title}>{translate(`${name}.title`)}</h2>
          <div className={styles.line}>
            <AppDivider color="var(--line)" />
          </div>
          <IconTapButton icon={faPlus} size={16} label={addText} background="var(--card-bg)" onTap={onAdd} />
        </div>
      ) : (
        <IconTextButton icon={<Icon icon={faPlus} size={16} />} label={addText} onTap={onAdd} />
      )}
      {children}
    </div>
  );
}
