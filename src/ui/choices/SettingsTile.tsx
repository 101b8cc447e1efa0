import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { type ReactNode, useState } from "react";
import { randomIntInRange } from "@/model/randomIntInRange";
import { TapArea } from "../buttons/TapArea";
import { Icon } from "../icons/Icon";
import styles from "./SettingsTile.module.css";

interface SettingsTileProps {
  title: string;
  subtitle?: string | undefined;
  onTap?: (() => void) | undefined;
  icon?: IconDefinition;
  iconColor?: string;
  /** Lets the icon swing once when the row appears. */
  isSwinging?: boolean;
  /** Stands in the place of the icon. */
  trailing?: ReactNode;
}

/** One row of a list of settings. All but the last have a line below them. */
export function SettingsTile(props: SettingsTileProps) {
  const { title, subtitle, onTap, icon, iconColor, isSwinging, trailing } = props;
  const [swingDelay] = useState(() => randomIntInRange(500, 800));
  const content = (
    <>
      <span className={styles.words}>
        <span className={styles.title}>{title}</span>
        {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
      </span>
      {trailing ??
        (icon && (
          <span
            className={`${styles.icon} ${isSwinging ? styles.swinging : ""}`}
            style={{ color: iconColor, animationDelay: `${swingDelay}ms` }}
          >
            <Icon icon={icon} size={24} />
          </span>
        ))}
    </>
  );
  return onTap ? (
    <TapArea className={styles.row} onTap={onTap}>
      {content}
    </TapArea>
  ) : (
    <div className={styles.row}>{content}</div>
  );
}
