import type { CSSProperties } from "react";
import { splitByWords } from "./splitByWords";
import styles from "./words.module.css";

interface HighlightedTextProps {
  text: string;
  /** Marked wherever they stand in the text, exactly as they are written. */
  words: string[];
  /** Bold when not given. */
  highlightStyle?: CSSProperties;
}

export function HighlightedText({ text, words, highlightStyle }: HighlightedTextProps) {
  return splitByWords(text, words).map((piece, index) =>
    piece.isMatch ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: a piece is known by its place only
      <mark key={index} className={styles.highlight} style={highlightStyle}>
        {piece.text}
      </mark>
    ) : (
      piece.text
    ),
  );
}
