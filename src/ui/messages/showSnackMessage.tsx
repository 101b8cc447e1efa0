import { faCircleInfo } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { Icon } from "../icons/Icon";
import { showOverlayBanner } from "./showOverlayBanner";
import styles from "./showSnackMessage.module.css";

interface ToastOptions {
  /** In milliseconds. */
  displayTime?: number;
  onTap?: () => void;
}

/** Tells the reader in passing that something was done. */
export function showSnackMessage(text: string, options?: ToastOptions): void {
  const message = (
    <span className={styles.message}>
      <Icon icon={faCircleInfo} size={24} />
      {text}
    </span>
  );
  showToast(message, options);
}

/** The same with content of another look. */
export function showToast(content: ReactNode, { displayTime = 2000, onTap }: ToastOptions = {}): void {
  const look = { closeIconColor: "var(--text-soft)", bottomGap: 8, sideGap: 24 };
  showOverlayBanner({ content, displayTime, onTap, ...look });
}
