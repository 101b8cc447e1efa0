import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { Icon } from "../icons/Icon";
import styles from "./EmptyResultView.module.css";

interface EmptyResultViewProps {
  icon: IconDefinition;
  title?: string;
  /** A second line, or an element such as a button. */
  subtitle?: ReactNode;
  className?: string;
}

/** Says that nothing was found, or that nothing is here yet. */
export function EmptyResultView({ icon, title, subtitle, className = "" }: EmptyResultViewProps) {
  return (
    <div className={`${styles.view} ${className}`}>
      <Icon icon={icon} size={52} color="#9e9e9e" />
      {title && <p className={styles.title}>{title}</p>}
      {subtitle}
    </div>
  );
}
