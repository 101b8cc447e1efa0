import { faCheck } from "@fortawesome/free-solid-svg-icons";
import { lookupText } from "@/text/texts";
import { Icon } from "../icons/Icon";
import styles from "./FloatingConfirmButton.module.css";
import { TapArea } from "./TapArea";

interface FloatingConfirmButtonProps {
  onTap: () => void;
  /** The theme's main colour when not given. */
  color?: string;
  /** A check mark when not given. */
  label?: string;
}

/** The button that ends a sheet. It rises into its place once the sheet is shown. */
export function FloatingConfirmButton({ onTap, color, label }: FloatingConfirmButtonProps) {
  return (
    <TapArea
      className={styles.button}
      style={{ background: color }}
      pressScale={0.1}
      markColor="var(--on-primary)"
      aria-label={label ?? lookupText("done")}
      onTap={onTap}
    >
      {label ?? <Icon icon={faCheck} size={32} />}
    </TapArea>
  );
}
