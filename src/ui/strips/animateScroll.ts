import { isMotionReduced } from "../motion/isMotionReduced";

const running = new WeakMap<HTMLElement, () => void>();

/**
 * Scrolls in the given time and along the given curve, sideways when no other axis is given. The reader's own finger, wheel or
 * key takes over. What snaps rests only while it is touched, and then begins again: it can't stay between two places.
 */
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
  const snaps = getComputedStyle(element).scrollSnapType !== "none";
  const ended = new AbortController();
  const { signal } = ended;
  let from = element[axis];
  let begin = performance.now();
  let frame = requestAnimationFrame(step);

  function step(now: number): void {
    const time = Math.min((now - begin) / duration, 1);
    element[axis] = from + (to - from) * curve(time);
    if (time < 1) frame = requestAnimationFrame(step);
    else stop();
  }
  function end(): void {
    cancelAnimationFrame(frame);
    ended.abort();
    running.delete(element);
  }
  function stop(): void {
    end();
    element.style.scrollSnapType = "";
  }
  /** Snapping now would pull away what the finger is about to tap. */
  function rest(): void {
    cancelAnimationFrame(frame);
    from = element[axis];
    addEventListener("pointerup", goOn, { once: true, signal });
    addEventListener("pointercancel", stop, { once: true, signal });
  }
  function goOn(): void {
    begin = performance.now();
    // A mouse may have pulled it (`followDrag`).
    if (element[axis] === from) frame = requestAnimationFrame(step);
    else end();
  }

  // Snapping would pull every step back.
  element.style.scrollSnapType = "none";
  running.set(element, stop);
  element.addEventListener("pointerdown", snaps ? rest : stop, { passive: true, signal });
  for (const event of ["wheel", "keydown"]) element.addEventListener(event, stop, { passive: true, signal });
}
