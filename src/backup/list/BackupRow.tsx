import { formatByteSize } from "@/text/formatByteSize";
import { formatTimeAgo } from "@/text/formatTimeAgo";
import { CardBox } from "@/ui/cards/CardBox";
import styles from "./BackupRow.module.css";

interface BackupRowProps {
  name: string;
  /** Where it lies, when there are several places. */
  place?: string;
  /** When it was made; null when nobody knows. */
  time: number | null;
  size: number;
  onTap: () => void;
}

/** One backup in a list. */
export function BackupRow({ name, place, time, size, onTap }: BackupRowProps) {
  return (
    <CardBox className={styles.row} radius={12} onTap={onTap}>
      {place && <span className={styles.place}>{place}</span>}
      <bdi className={styles.name}>{name}</bdi>
      <span className={styles.about}>
        <span>{time !== null && formatTimeAgo(time)}</span>
        <span>{formatByteSize(size)}</span>
      </span>
    </CardBox>
  );
}
