import { type CSSProperties, type ReactNode, useEffect, useLayoutEffect, useRef } from "react";
import styles from "./ShrinkingText.module.css";

interface ShrinkingTextProps {
  /** How many lines it may take; as many as it has when 0. */
  lines?: number;
  /** In pixels; below it, the rest is cut off. */
  smallest?: number;
  className?: string;
  style?: CSSProperties;
  children: ReactNode;
}

function shrink(element: HTMLElement, lines: number, smallest: number): void {
  // What moves within a single line may reach out of it for a moment.
  const isWhole = () =>
    element.scrollWidth <= element.clientWidth &&
    (lines === 1 || element.scrollHeight <= element.clientHeight + 1);
  element.style.fontSize = "";
  if (isWhole()) return;
  let small = smallest;
  let large = Math.floor(Number.parseFloat(getComputedStyle(element).fontSize));
  while (large - small > 1) {
    const size = Math.floor((small + large) / 2);
    element.style.fontSize = `${size}px`;
    if (isWhole()) small = size;
    else large = size;
  }
  element.style.fontSize = `${small}px`;
}

/** Text that fills the width of its box, and gets smaller where it would not fit into its lines. */
export function ShrinkingText({ lines = 1, smallest = 12, className, style, children }: ShrinkingTextProps) {
  const ref = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => shrink(ref.current!, lines, smallest));
  useEffect(() => {
    const element = ref.current!;
    let width = element.clientWidth;
    const observer = new ResizeObserver(() => {
      if (element.clientWidth === width) return;
      width = element.clientWidth;
      shrink(element, lines, smallest);
    });
    observer.observe(element);
    return () => observer.disconnect();
  }, [lines, smallest]);
  return (
    <span className={`${styles.box} ${className ?? ""}`} style={style}>
      <span
        ref={ref}
        className={lines === 1 ? styles.oneLine : styles.lines}
        style={{ WebkitLineClamp: lines || "none" }}
      >
        {children}
      </span>
    </span>
  );
}
