import { TapArea } from "../buttons/TapArea";
import styles from "./TagChip.module.css";

interface TagChipProps {
  text: string;
  onTap?: () => void;
  className?: string;
}

/** The name of a tag or a group, which leads to its books. */
export function TagChip({ text, onTap, className = "" }: TagChipProps) {
  const look = `${styles.area} ${className}`;
  const chip = (
    <span className={styles.chip}>
      <bdi>{text}</bdi>
    </span>
  );
  if (!onTap) return <span className={look}>{chip}</span>;
  return (
    <TapArea className={look} onTap={onTap}>
      {chip}
    </TapArea>
  );
}
