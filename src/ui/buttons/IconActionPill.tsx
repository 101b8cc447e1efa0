import { Fragment } from "react";
import { AssetIcon } from "../pictures/AssetIcon";
import styles from "./IconActionPill.module.css";
import { TapArea } from "./TapArea";

interface IconAction {
  /** A file that comes with the app, such as "images/icon_svg/stopwatch.svg". */
  icon: string;
  /** What it does, for a screen reader. */
  label: string;
  onTap: () => void;
}

interface IconActionPillProps {
  items: IconAction[];
  size?: number;
  color?: string;
  background?: string;
  dividerColor?: string;
  className?: string;
}

/** A rounded bar with a few actions side by side. */
export function IconActionPill(props: IconActionPillProps) {
  const { items, size = 24, color = "var(--text)", background, dividerColor, className = "" } = props;
  return (
    <div className={`${styles.pill} ${className}`} style={{ background }}>
      {items.map(({ icon, label, onTap }, index) => (
        <Fragment key={label}>
          {index > 0 && (
            <span className={styles.divider} style={{ blockSize: size, background: dividerColor }} />
          )}
          <TapArea className={styles.action} aria-label={label} title={label} onTap={onTap}>
            <AssetIcon path={icon} size={size} color={color} />
          </TapArea>
        </Fragment>
      ))}
    </div>
  );
}
