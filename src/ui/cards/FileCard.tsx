import { faFileArrowUp } from "@fortawesome/free-solid-svg-icons";
import { Icon } from "../icons/Icon";
import { CardBox } from "./CardBox";
import styles from "./FileCard.module.css";

interface FileCardProps {
  text: string;
  /** The file that was chosen last. */
  fileName?: string;
  /** What is wrong with it. */
  message?: string;
  /** Without it the file is given. */
  onTap?: () => void;
}

/** Shows which file a page is about, and opens another one. */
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
