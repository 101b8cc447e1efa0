import { faFileArrowUp } from "@fortawesome/free-solid-svg-icons";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import styles from "./FileCard.module.css";

interface FileCardProps {
  text: string;
  /** The file that was chosen last. */
  fileName?: string;
  /** What is wrong with it. */
  message?: string;
  onTap: () => void;
}

/** Opens one of the device's files. */
export function FileCard({ text, fileName, message, onTap }: FileCardProps) {
  return (
    <div>
      <CardBox className={styles.card} radius={8} onTap={onTap}>
        <Icon icon={faFileArrowUp} size={24} />
        <span className={styles.words}>
          {text}
          {fileName && <bdi className={styles.name}>{fileName}</bdi>}
        </span>
      </CardBox>
      {message && (
        <p role="alert" className={styles.message}>
          {message}
        </p>
      )}
    </div>
  );
}
