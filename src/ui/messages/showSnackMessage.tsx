import { faCircleInfo } from "@fortawesome/free-solid-svg-icons";
import { Icon } from "../icons/Icon";
import { showOverlayBanner } from "./showOverlayBanner";
import styles from "./showSnackMessage.module.css";

interface SnackOptions {
  /** In milliseconds. */
  displayTime?: number;
  onTap?: () => void;
}

/** Tells the reader in passing that something was done. */
export function showSnackMessage(text: string, { displayTime = 2000, onTap }: SnackOptions = {}): void {
  showOverlayBanner({
    content: (
      <span className={styles.message}>
        <Icon icon={faCircleInfo} size={24} />
        {text}
      </span>
    ),
    closeIconColor: "var(--text-soft)",
    displayTime,
    onTap,
    bottomGap: 8,
    sideGap: 24,
  });
}
