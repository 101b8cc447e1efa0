import { type ReactNode, useEffect, useLayoutEffect, useRef } from "react";
import styles from "./ShrinkingText.module.css";

interface ShrinkingTextProps {
  /** How many lines it may take; as many as it has when 0. */
  lines?: number;
  /** Gets a little smaller to stay on one line, before it takes more. */
  staysOnOneLine?: boolean;
  className?: string | undefined;
  children: ReactNode;
}

/** As a share of its size, how small it may get only to stay on one line. */
const SMALLEST_ON_ONE_LINE = 0.75;

/** In pixels; below it, the rest is cut off. */
const SMALLEST = 12;

function fontSizeOf(element: Element): number {
  return Number.parseFloat(getComputedStyle(element).fontSize);
}

/** To the fraction of a pixel: already less than half of one cuts the last letters off. */
function isWideEnough(element: HTMLElement): boolean {
  const words = document.createRange();
  words.selectNodeContents(element);
  return words.getBoundingClientRect().width <= element.getBoundingClientRect().width;
}

function isWhole(element: HTMLElement, lines: number): boolean {
  if (!isWideEnough(element)) return false;
  // What moves within a single line may reach out of it for a moment, and letters always reach out a little.
  return lines === 1 || element.scrollHeight < element.clientHeight + fontSizeOf(element) / 2;
}

function fitsOnOneLine(element: HTMLElement): boolean {
  element.style.whiteSpace = "nowrap";
  element.style.fontSize = "";
  const size = fontSizeOf(element);
  for (let share = 1; share >= SMALLEST_ON_ONE_LINE; share -= 0.05) {
    element.style.fontSize = `${size * share}px`;
    if (isWideEnough(element)) return true;
  }
  element.style.whiteSpace = "";
  return false;
}

function shrink(element: HTMLElement, lines: number): void {
  // Whoever needs large letters gets more lines, and not small letters after all.
  const growth = lines > 1 ? Math.max(fontSizeOf(document.documentElement) / 16, 1) : 1;
  element.style.webkitLineClamp = lines === 0 ? "none" : String(Math.ceil(lines * growth));
  element.style.fontSize = "";
  if (isWhole(element, lines)) return;
  let small = Math.floor(SMALLEST * growth);
  let large = Math.floor(fontSizeOf(element));
  while (large - small > 1) {
    const size = Math.floor((small + large) / 2);
    element.style.fontSize = `${size}px`;
    if (isWhole(element, lines)) small = size;
    else large = size;
  }
  element.style.fontSize = `${small}px`;
}

function refit(element: HTMLElement, lines: number, staysOnOneLine: boolean): void {
  if (!staysOnOneLine || !fitsOnOneLine(element)) shrink(element, lines);
}

/** Text that fills the width of its box, and gets smaller where it would not fit into its lines. */
export function ShrinkingText(props: ShrinkingTextProps) {
  const { lines = 1, staysOnOneLine = false, className = "", children } = props;
  const ref = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => refit(ref.current!, lines, staysOnOneLine));
  useEffect(() => {
    const element = ref.current!;
    const refitNow = () => refit(element, lines, staysOnOneLine);
    let width = element.clientWidth;
    const observer = new ResizeObserver(() => {
      if (element.clientWidth === width) return;
      width = element.clientWidth;
      refitNow();
    });
    observer.observe(element);
    // The letters of some languages are loaded when they are first shown.
    document.fonts.addEventListener("loadingdone", refitNow);
    return () => {
      observer.disconnect();
      document.fonts.removeEventListener("loadingdone", refitNow);
    };
  }, [lines, staysOnOneLine]);
  return (
    <span className={`${styles.box} ${className}`}>
      <span ref={ref} className={lines === 1 ? styles.oneLine : styles.lines}>
        {children}
      </span>
    </span>
  );
}
