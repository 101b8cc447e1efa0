import { TapArea } from "../buttons/TapArea";
import styles from "./TagChip.module.css";

interface TagChipProps {
  text: string;
  onTap: () => void;
  className?: string;
}

/** A tag that leads to its books. */
export function TagChip({ text, onTap, className = "" }: TagChipProps) {
  return (
    <TapArea className={`${styles.area} ${className}`} onTap={onTap}>
      <span className={styles.chip}>{text}</span>
    </TapArea>
  );
}
