import { faTriangleExclamation } from "@fortawesome/free-solid-svg-icons";
import { Icon } from "../icons/Icon";
import styles from "./WarningBanner.module.css";

/** Something that the reader should know before going on with the page. */
export function WarningBanner({ text }: { text: string }) {
  return (
    <p className={styles.banner}>
      <Icon icon={faTriangleExclamation} size={20} />
      {text}
    </p>
  );
}
