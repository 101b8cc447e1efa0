import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { Icon } from "../icons/Icon";
import { CardBox } from "./CardBox";
import styles from "./IconMenuCard.module.css";

interface IconMenuCardProps {
  title: string;
  icon: IconDefinition;
  iconColor?: string;
  iconSize?: number;
  /** How far the icon reaches over the card's end, which cuts it off. */
  iconOffset?: number;
  onTap: () => void;
}

/** A card as wide as the page that leads to another one, with a large icon in its corner. */
export function IconMenuCard(props: IconMenuCardProps) {
  const { title, icon, iconColor, iconSize = 110, iconOffset = 30, onTap } = props;
  return (
    <CardBox className={styles.card} radius={8} onTap={onTap}>
      <span className={styles.corner}>
        <span className={styles.icon} style={{ insetInlineEnd: -iconOffset, color: iconColor }}>
          <Icon icon={icon} size={iconSize} />
        </span>
      </span>
      <span className={styles.title}>{title}</span>
    </CardBox>
  );
}
