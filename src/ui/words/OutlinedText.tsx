import type { CSSProperties } from "react";
import styles from "./words.module.css";

interface OutlinedTextProps {
  text: string;
  strokeWidth: number;
  strokeColor: string;
  fillColor: string;
  style?: CSSProperties;
}

/** Words that can be read on any picture. */
export function OutlinedText({ text, strokeWidth, strokeColor, fillColor, style }: OutlinedTextProps) {
  return (
    <span className={styles.outlined} style={{ color: fillColor, ...style }}>
      <span aria-hidden="true" style={{ WebkitTextStroke: `${strokeWidth}px ${strokeColor}` }}>
        {text}
      </span>
      <span>{text}</span>
    </span>
  );
}
