import type { MouseEvent, Ref } from "react";
import { isMotionReduced } from "../motion/isMotionReduced";
import styles from "./TapMark.module.css";

const TIME = 400;

/** The answer to a tap, as the last child of the tappable element, which has a position of its own. */
export function TapMark({ color, ref }: { color?: string; ref: Ref<HTMLSpanElement> }) {
  return (
    <span className={styles.cover} aria-hidden="true">
      <span ref={ref} className={styles.mark} style={{ background: color }} />
    </span>
  );
}

/** Lets the mark grow from the touched point until it covers the whole element, then fades it. */
export function playTapMark(mark: HTMLElement, tap: MouseEvent<HTMLElement>): void {
  if (isMotionReduced()) return;
  const area = tap.currentTarget.getBoundingClientRect();
  const byKeyboard = tap.detail === 0;
  const x = byKeyboard ? area.width / 2 : tap.clientX - area.left;
  const y = byKeyboard ? area.height / 2 : tap.clientY - area.top;
  const radius = Math.max(area.width, area.height) * 1.5;
  Object.assign(mark.style, { left: `${x - radius}px`, top: `${y - radius}px`, width: `${radius * 2}px` });
  mark.animate([{ scale: 0 }, { scale: 1 }], { duration: TIME, easing: "ease-in-out" });
  mark.animate([{ opacity: 0.2 }, { opacity: 0.2, offset: 0.7 }, { opacity: 0 }], { duration: TIME });
}
