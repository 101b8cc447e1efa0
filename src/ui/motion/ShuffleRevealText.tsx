import { type CSSProperties, useLayoutEffect, useRef } from "react";
import { ShrinkingText } from "../words/ShrinkingText";
import { breakIntoLines } from "./breakIntoLines";
import { isMotionReduced } from "./isMotionReduced";
import styles from "./reveal.module.css";
import { revealText } from "./revealText";

/** A heading whose letters show as changing shapes before they can be read, as large as its box allows. */
export function ShuffleRevealText({ text, className }: { text: string; className?: string }) {
  const words = useRef<HTMLSpanElement>(null);
  const shapes = useRef<SVGSVGElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new text is revealed anew
  useLayoutEffect(
    () => (isMotionReduced() ? undefined : revealText(words.current!, shapes.current!)),
    [text],
  );
  const lines = breakIntoLines(text);
  return (
    <span
      className={`${styles.heading} ${className ?? ""}`}
      // For a style that makes it smaller the more lines it has.
      style={{ "--lines": lines.length } as CSSProperties}
    >
      <span ref={words} className={styles.words}>
        <ShrinkingText lines={0}>
          {lines.map((line, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two lines may read the same
            <span key={index} className={styles.line}>
              <bdi>{line}</bdi>
            </span>
          ))}
        </ShrinkingText>
      </span>
      <svg ref={shapes} className={styles.shapes} aria-hidden="true" />
    </span>
  );
}
