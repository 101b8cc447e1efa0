import { faDownload } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { translate } from "@/text/texts";
import { TapArea } from "../buttons/TapArea";
import { Icon } from "../icons/Icon";
import styles from "./ShareBackgroundButton.module.css";

interface ShareBackgroundButtonProps {
  /** The background that the shared picture will have; it fills the button. */
  children: ReactNode;
  isDark: boolean;
  onTap: () => void;
}

/** Makes a picture of a note, on the background that it shows. */
export function ShareBackgroundButton({ children, isDark, onTap }: ShareBackgroundButtonProps) {
  return (
    <TapArea
      className={styles.button}
      style={{ color: isDark ? "rgb(255 255 255 / 0.8)" : "rgb(0 0 0 / 0.4)" }}
      markColor="#9e9e9e"
      aria-label={translate("notes.share")}
      onTap={onTap}
    >
      <span className={styles.background}>{children}</span>
      <Icon className={styles.icon} icon={faDownload} size={20} />
    </TapArea>
  );
}
