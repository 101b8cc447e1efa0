import styles from "./FilledButton.module.css";
import { TapArea } from "./TapArea";

interface FilledButtonProps {
  label: string;
  onTap: () => void;
}

/** The one thing to do on a page, as wide as its column. */
export function FilledButton({ label, onTap }: FilledButtonProps) {
  return (
    <TapArea className={styles.button!} pressScale={0.02} markColor="var(--on-primary)" onTap={onTap}>
      {label}
    </TapArea>
  );
}
