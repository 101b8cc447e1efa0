import type { CSSProperties } from "react";
import { AppLogo } from "@/ui/pictures/AppLogo";
import styles from "./ShareLogo.module.css";

interface ShareLogoProps {
  size: number;
  /** Whether it stands on a dark background. */
  isDark: boolean;
  opacity?: number;
}

/** The app's mark on a shared picture, in one faint colour. */
export function ShareLogo({ size, isDark, opacity = 0.2 }: ShareLogoProps) {
  return (
    <span className={styles.logo} style={{ "--mark": isDark ? "white" : "black", opacity } as CSSProperties}>
      <AppLogo size={size} />
    </span>
  );
}
