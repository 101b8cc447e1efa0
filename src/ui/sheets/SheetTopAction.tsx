import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { CardBox } from "../cards/CardBox";
import { Icon } from "../icons/Icon";
import styles from "./SheetTopAction.module.css";

interface SheetTopActionProps {
  label: string;
  icon: IconDefinition;
  onTap: () => void;
  className?: string;
}

/** A small button that floats above a sheet, at its end side. */
export function SheetTopAction({ label, icon, onTap, className = "" }: SheetTopActionProps) {
  return (
    <CardBox className={`${styles.action} ${className}`} radius={32} onTap={onTap}>
      {label}
      <Icon icon={icon} size={16} />
    </CardBox>
  );
}
