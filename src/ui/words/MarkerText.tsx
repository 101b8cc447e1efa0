import type { CSSProperties } from "react";
import { CutText } from "./CutText";
import styles from "./words.module.css";

interface MarkerTextProps {
  text: string;
  color?: string;
  /** Height of the band, and how far it reaches below the text and beyond its end. */
  height?: number;
  drop?: number;
  overhang?: number;
  className?: string;
}

/** A heading of at most two lines, on a band as a text marker leaves it. */
export function MarkerText({
  text,
  color,
  height = 12,
  drop = 0,
  overhang = 0,
  className = "",
}: MarkerTextProps) {
  const band = { background: color, blockSize: height, insetBlockEnd: -drop, insetInlineEnd: -overhang };
  return (
    <span className={`${styles.marked} ${className}`}>
      <span className={styles.band} style={band as CSSProperties} />
      <CutText as="span" lines={2} className={styles.above}>
        {text}
      </CutText>
    </span>
  );
}
