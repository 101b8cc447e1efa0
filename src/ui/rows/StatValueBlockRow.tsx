import { scrollByKeyboard } from "../strips/scrollByKeyboard";
import styles from "./StatValueBlockRow.module.css";

/** A figure with its name, ready to be shown. */
interface StatValueRow {
  label: string;
  value: string;
  subText?: string;
}

/** The figures of a page side by side; those that do not fit are reached by scrolling. */
export function StatValueBlockRow({ values }: { values: readonly StatValueRow[] }) {
  if (values.length === 0) return null;
  return (
    <dl ref={scrollByKeyboard} className={styles.row}>
      {values.map((each) => (
        <StatValueBlock key={each.label} {...each} />
      ))}
    </dl>
  );
}

function StatValueBlock({ label, value, subText }: StatValueRow) {
  return (
    <div className={styles.block}>
      <dt className={styles.label}>{label}</dt>
      <dd className={styles.value}>{value}</dd>
      {subText && <dd className={styles.label}>{subText}</dd>}
    </div>
  );
}
