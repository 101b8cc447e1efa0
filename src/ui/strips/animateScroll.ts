import { isMotionReduced } from "../motion/isMotionReduced";

const running = new WeakMap<HTMLElement, () => void>();

/** Scrolls in the given time and along the given curve, sideways when no other axis is given. The reader's own finger, wheel or key takes over. */
export function animateScroll(
  element: HTMLElement,
  to: number,
  duration: number,
  curve: (time: number) => number,
  axis: "scrollLeft" | "scrollTop" = "scrollLeft",
): void {
  running.get(element)?.();
  if (isMotionReduced()) {
    element[axis] = to;
    return;
  }
  const from = element[axis];
  const begin = performance.now();
  const ended = new AbortController();
  let frame = requestAnimationFrame(step);

  function step(now: number): void {
    const time = Math.min((now - begin) / duration, 1);
    element[axis] = from + (to - from) * curve(time);
    if (time < 1) frame = requestAnimationFrame(step);
    else stop();
  }
  function stop(): void {
    cancelAnimationFrame(frame);
    ended.abort();
    running.delete(element);
    element.style.scrollSnapType = "";
  }

  // Snapping would pull every step back.
  element.style.scrollSnapType = "none";
  running.set(element, stop);
  for (const event of ["pointerdown", "wheel", "keydown"]) {
    element.addEventListener(event, stop, { passive: true, signal: ended.signal });
  }
}
