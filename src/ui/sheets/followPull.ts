import type { Unsubscribe } from "@/platform/EventStream";
import { isMotionReduced } from "../motion/isMotionReduced";

/** Pixels a millisecond from which letting go is a flick. */
const FLICK = 0.5;
/** A finger that rested this long before it let go does not flick. */
const REST = 100;

/** Whether something under the finger needs the movement itself: a scrolled list, a wheel, a slider. */
function isTaken(touched: Element, sheet: HTMLElement): boolean {
  if (touched.scrollTop > 0 || ["none", "pan-y"].includes(getComputedStyle(touched).touchAction)) return true;
  return touched !== sheet && isTaken(touched.parentElement!, sheet);
}

function springBack(sheet: HTMLElement, distance: number): void {
  const duration = isMotionReduced() ? 0 : 200;
  sheet.style.translate = "";
  sheet.animate([{ translate: `0 ${distance}px` }, { translate: "0 0" }], { duration, easing: "ease-out" });
}

/**
 * Lets a sheet follow the finger downwards. Let go past a third of its height, or with a flick, it asks `close`,
 * which answers whether the sheet closes; if not, it goes back to its place.
 */
export function followPull(sheet: HTMLElement, close: () => Promise<boolean>): Unsubscribe {
  let state: "idle" | "touched" | "pulled" = "idle";
  let startX = 0;
  let startY = 0;
  let distance = 0;
  let speed = 0;
  let movedAt = 0;

  function onStart({ touches }: TouchEvent): void {
    if (touches.length > 1 || state === "pulled") return;
    state = "touched";
    startX = touches[0]!.clientX;
    startY = touches[0]!.clientY;
  }

  function begins(event: TouchEvent): boolean {
    const { clientX, clientY } = event.touches[0]!;
    const isDown = clientY - startY > Math.abs(clientX - startX);
    return isDown && event.cancelable && !isTaken(event.target as Element, sheet);
  }

  function onMove(event: TouchEvent): void {
    if (state === "idle") return;
    const { clientY } = event.touches[0]!;
    if (state === "touched") {
      state = begins(event) ? "pulled" : "idle";
      if (state === "idle") return;
      startY = clientY;
      distance = 0;
    }
    event.preventDefault();
    const before = distance;
    distance = Math.max(0, clientY - startY);
    speed = (distance - before) / Math.max(1, event.timeStamp - movedAt);
    movedAt = event.timeStamp;
    sheet.style.translate = `0 ${distance}px`;
  }

  async function onEnd(event: TouchEvent): Promise<void> {
    const wasPulled = state === "pulled";
    state = "idle";
    if (!wasPulled) return;
    const isFlick = speed > FLICK && event.timeStamp - movedAt < REST;
    const isLetGo = event.type === "touchend" && (isFlick || distance > sheet.offsetHeight / 3);
    if (!isLetGo || !(await close())) springBack(sheet, distance);
  }

  const listeners = new AbortController();
  const { signal } = listeners;
  sheet.addEventListener("touchstart", onStart, { signal, passive: true });
  sheet.addEventListener("touchmove", onMove, { signal, passive: false });
  sheet.addEventListener("touchend", onEnd, { signal });
  sheet.addEventListener("touchcancel", onEnd, { signal });
  return () => listeners.abort();
}
