import { faCheck } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties } from "react";
import { Icon } from "../icons/Icon";
import { ChoiceCard, type ChoiceCardProps } from "./ChoiceCard";
import styles from "./CornerCheckTile.module.css";

interface CornerCheckTileProps extends Omit<ChoiceCardProps, "radius" | "padding"> {
  /** Of the frame and the check once it is chosen; the theme's main colour when not given. */
  selectedColor?: string;
  /** Of the frame until then; the theme's text colour when not given. */
  color?: string;
  borderWidth?: number;
  radius?: number;
  checkSize?: number;
}

/** A framed picture, colour or font with a small check in its corner once it is chosen. */
export function CornerCheckTile(props: CornerCheckTileProps) {
  const {
    selectedColor = "var(--primary)",
    color = "var(--text)",
    borderWidth = 2,
    radius = 16,
    checkSize = 12,
    children,
    ...rest
  } = props;
  const { isSelected } = props;
  return (
    <ChoiceCard
      radius={radius}
      padding={borderWidth}
      background={isSelected ? selectedColor : color}
      backgroundOpacity={isSelected ? 1 : 0.1}
      shadowColor={isSelected ? selectedColor : "var(--text)"}
      shadowOpacity={isSelected ? 0.5 : 0.3}
      shadowBlur={5}
      {...rest}
    >
      <span className={styles.inside} style={{ "--inner": `${radius - borderWidth}px` } as CSSProperties}>
        {children}
        <span className={styles.check} style={{ padding: checkSize / 2, background: selectedColor }}>
          <Icon icon={faCheck} size={checkSize} />
        </span>
      </span>
    </ChoiceCard>
  );
}
