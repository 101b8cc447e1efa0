import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { Icon } from "../icons/Icon";
import styles from "./RoundIconBadge.module.css";

interface RoundIconBadgeProps {
  icon: IconDefinition;
  size?: number;
  iconSize?: number;
  color?: string;
  /** What it says, where no words beside it do. */
  label?: string;
}

/** A glyph on a small disc, for the corner of a cover. */
export function RoundIconBadge(props: RoundIconBadgeProps) {
  const { icon, size = 24, iconSize = 14, color = "var(--primary-text)", label } = props;
  return (
    <span
      className={styles.badge}
      style={{ inlineSize: size, blockSize: size }}
      {...(label && { role: "img", "aria-label": label })}
    >
      <Icon icon={icon} size={iconSize} color={color} />
    </span>
  );
}
