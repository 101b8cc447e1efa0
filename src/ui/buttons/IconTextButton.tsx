import type { ReactNode } from "react";
import { CardBox } from "../cards/CardBox";
import styles from "./IconTextButton.module.css";

interface IconTextButtonProps {
  /** An `Icon`, or an `AssetIcon` such as the sign of a sign-in service. */
  icon: ReactNode;
  label: string;
  onTap: () => void;
  color?: string;
  background?: string;
  radius?: number;
  className?: string;
}

/** A button as wide as its column: the icon at the start, the words in the middle. */
export function IconTextButton(props: IconTextButtonProps) {
  const { icon, label, onTap, color, background, radius = 16, className = "" } = props;
  return (
    <CardBox
      className={`${styles.button} ${className}`}
      style={{ color }}
      background={background}
      radius={radius}
      pressScale={0.02}
      onTap={onTap}
    >
      {icon}
      <span className={styles.label}>{label}</span>
    </CardBox>
  );
}
