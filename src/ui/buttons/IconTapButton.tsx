import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { Icon } from "../icons/Icon";
import styles from "./IconTapButton.module.css";
import { TapArea } from "./TapArea";

interface IconTapButtonProps {
  icon: IconDefinition;
  /** What it does, for a screen reader. */
  label: string;
  onTap: () => void;
  size?: number;
  color?: string;
  background?: string;
  /** Space around the icon. The area that answers to a finger is never smaller than one. */
  padding?: number;
  radius?: number;
  isDisabled?: boolean;
  className?: string;
}

export function IconTapButton(props: IconTapButtonProps) {
  const {
    icon,
    label,
    onTap,
    size = 20,
    color,
    background,
    padding = 12,
    radius = 50,
    isDisabled,
    className,
  } = props;
  return (
    <TapArea
      className={`${styles.button} ${className ?? ""}`}
      style={{ color, background, padding, borderRadius: radius }}
      aria-label={label}
      title={label}
      disabled={isDisabled}
      onTap={onTap}
    >
      <Icon icon={icon} size={size} />
    </TapArea>
  );
}
