import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { Icon } from "../icons/Icon";
import { AssetIcon } from "../pictures/AssetIcon";
import { CardBox } from "./CardBox";
import styles from "./IllustratedShortcutCard.module.css";

interface IllustratedShortcutCardProps {
  title: string;
  subtitle: string;
  /** A drawing that comes with the app. It looks over the upper edge of the card. */
  illustration: string;
  /** The large glyph in the corner. */
  icon: IconDefinition;
  iconColor: string;
  background?: string;
  radius?: number;
  onTap: () => void;
  className?: string;
}

export function IllustratedShortcutCard(props: IllustratedShortcutCardProps) {
  const {
    title,
    subtitle,
    illustration,
    icon,
    iconColor,
    background,
    radius = 16,
    onTap,
    className = "",
  } = props;
  return (
    <CardBox
      className={`${styles.card} ${className}`}
      background={background}
      shadowColor={iconColor}
      radius={radius}
      pressScale={0.04}
      onTap={onTap}
    >
      <span className={styles.corner}>
        <Icon className={styles.glyph} icon={icon} size={100} color={iconColor} />
      </span>
      <AssetIcon className={styles.illustration} path={illustration} size={60} />
      {title && <span className={styles.title}>{title}</span>}
      {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
    </CardBox>
  );
}
