import styles from "./FilledButton.module.css";
import { TapArea } from "./TapArea";

interface FilledButtonProps {
  label: string;
  onTap: () => void;
  isDisabled?: boolean;
}

/** The one thing to do on a page, as wide as its column. */
export function FilledButton({ label, onTap, isDisabled }: FilledButtonProps) {
  return (
    <TapArea
      className={styles.button}
      pressScale={0.02}
      markColor="var(--on-primary)"
      disabled={isDisabled}
      onTap={onTap}
    >
      {label}
    </TapArea>
  );
}
