/*
 * Makes a line of text tappable through TapArea, which brings the native button and the tap mark.
 */
import { TapArea } from "./TapArea";
import styles from "./UnderlinedTextButton.module.css";

/**
 * Only a string is accepted, so the button has its visible words as its name for screen readers.
 */
interface UnderlinedTextButtonProps {
  children: string;
  onTap: () => void;
  className?: string;
}

/** For what is offered in passing: "Forgot your password?" */
export function UnderlinedTextButton({ children, onTap, className = "" }: UnderlinedTextButtonProps) {
  // Without a pressScale it keeps its size while pressed.
  return (
    <TapArea className={`${styles.button} ${className}`} onTap={onTap}>
      <span className={styles.text}>{children}</span>
    </TapArea>
  );
}
