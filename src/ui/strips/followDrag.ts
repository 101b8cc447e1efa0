import type { PointerEvent } from "react";

/** How far the mouse moves before it drags, and no longer taps. */
const SLACK = 5;

/** Lets a mouse pull a row that fingers scroll by themselves. Give it to the row as `onPointerDown`. */
export function followDrag(event: PointerEvent<HTMLElement>): void {
  if (event.pointerType !== "mouse" || event.button !== 0) return;
  const row = event.currentTarget;
  const startX = event.clientX;
  const startScroll = row.scrollLeft;
  const end = new AbortController();
  let isDragging = false;

  const move = ({ clientX }: globalThis.PointerEvent) => {
    isDragging ||= Math.abs(clientX - startX) > SLACK;
    if (!isDragging) return;
    // The browser's own snapping would hold it back.
    row.style.scrollSnapType = "none";
    row.scrollLeft = startScroll + startX - clientX;
  };
  const release = () => {
    end.abort();
    if (!isDragging) return;
    const width = row.firstElementChild!.clientWidth;
    const pulled = row.scrollLeft - startScroll;
    // A short pull is enough for the next card.
    const pages =
      Math.abs(pulled) < width / 8 ? 0 : Math.sign(pulled) * Math.ceil(Math.abs(pulled) / width - 0.125);
    row.scrollTo({ left: startScroll + pages * width, behavior: "smooth" });
    const snapAgain = () => row.style.removeProperty("scroll-snap-type");
    if ("onscrollend" in window) row.addEventListener("scrollend", snapAgain, { once: true });
    // Before Safari 26.2, which doesn't tell, it has long come to rest by then.
    else setTimeout(snapAgain, 600);
    // What lies under the mouse now was not tapped. The click comes at once, or not at all.
    const letGo = new AbortController();
    addEventListener("click", (click) => click.stopPropagation(), { capture: true, signal: letGo.signal });
    setTimeout(() => letGo.abort());
  };
  addEventListener("pointermove", move, { signal: end.signal });
  addEventListener("pointerup", release, { signal: end.signal });
  addEventListener("pointercancel", release, { signal: end.signal });
}
