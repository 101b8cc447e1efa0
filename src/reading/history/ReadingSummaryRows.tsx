import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { useSettings } from "@/state/useSettings";
import { Icon } from "@/ui/icons/Icon";
import { scrollByKeyboard } from "@/ui/strips/scrollByKeyboard";
import styles from "./ReadingSummaryRows.module.css";
import { readingSummary } from "./readingSummary";

/** The figures of a reading; those that do not fit are reached by scrolling. */
export function ReadingSummaryRows({ read }: { read: ReadRecordModel }) {
  const figures = readingSummary(read, useSettings().readingSpeedFormat);
  if (figures.length === 0) return null;
  return (
    <dl ref={scrollByKeyboard} className={styles.rows}>
      {figures.map(({ icon, label, value }) => (
        <div key={label} className={styles.tile}>
          <Icon icon={icon} size={72} className={styles.watermark} />
          <dt className={styles.label}>
            <Icon icon={icon} size={14} />
            {label}
          </dt>
          <dd className={styles.value}>
            <bdi>{value}</bdi>
          </dd>
        </div>
      ))}
    </dl>
  );
}
