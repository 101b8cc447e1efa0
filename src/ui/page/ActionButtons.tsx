import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { CardBox } from "../cards/CardBox";
import { Icon } from "../icons/Icon";
import styles from "./ActionButtons.module.css";

/** Something to do with the whole page, as a button in its top corner. */
export interface ActionItem {
  icon: IconDefinition;
  /** What it does, for a screen reader. */
  label: string;
  showsLabel?: boolean;
  /** The theme's main colour when not given. */
  color?: string;
  onTap: () => void;
}

/** The buttons in the top corner of a page; the last one is flush with the page's edge. */
export function ActionButtons({ actions }: { actions: ActionItem[] }) {
  return (
    <div className={styles.row}>
      {actions.map(({ icon, label, showsLabel, color = "var(--primary-text)", onTap }) => (
        <CardBox key={label} className={styles.button} style={{ color }} aria-label={label} onTap={onTap}>
          <Icon icon={icon} size={24} />
          {showsLabel && label}
        </CardBox>
      ))}
    </div>
  );
}
