import { CardBox } from "./CardBox";
import styles from "./OptionCard.module.css";

interface OptionCardProps {
  title: string;
  description?: string;
  /** Stands below the card. */
  warning?: string;
  /** Without it the card is shown as not to be had now. */
  onTap?: () => void;
}

/** One way to go on, in a page that offers a few. */
export function OptionCard({ title, description, warning, onTap }: OptionCardProps) {
  return (
    <div>
      <CardBox className={onTap ? styles.card : `${styles.card} ${styles.disabled}`} radius={8} onTap={onTap}>
        <p>{title}</p>
        {description && <p className={styles.description}>{description}</p>}
      </CardBox>
      {warning && <p className={styles.warning}>{warning}</p>}
    </div>
  );
}
