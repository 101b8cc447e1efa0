import { scrollerOf } from "./scroller";

/** So near to the edge, in pixels, a dragged row lets the page scroll. */
const EDGE = 72;
const FASTEST_SCROLL = 10;

/**
 * Lets a row of a list follow the finger that pressed its handle, and tells where it would come to lie. Resolves with
 * that place when the finger is lifted, and with the old one when the drag is broken off.
 */
export function dragRow(
  row: HTMLElement,
  press: PointerEvent,
  onPlace: (to: number) => void,
): Promise<number> {
  const rows = [...row.parentElement!.children] as HTMLElement[];
  const from = rows.indexOf(row);
  const middleOf = (each: HTMLElement) => each.offsetTop + each.offsetHeight / 2;
  const start = middleOf(row);
  const [first, last] = [rows[0]!, rows.at(-1)!].map((each) => each.offsetTop - row.offsetTop);
  const others = rows.toSpliced(from, 1).map(middleOf);
  const scroller = scrollerOf(row);
  const scrolledAtStart = scroller.scrollTop;
  let finger = press.clientY;
  let to = from;

  function follow(): void {
    const way = finger - press.clientY + scroller.scrollTop - scrolledAtStart;
    const offset = Math.min(Math.max(way, first!), last!);
    row.style.translate = `0 ${offset}px`;
    // A row makes room once the dragged one covers half of it.
    const edge = start + offset + (Math.sign(offset) * row.offsetHeight) / 2;
    const place = others.filter((middle) => middle < edge).length;
    if (place !== to) onPlace(place);
    to = place;
  }

  let frame = requestAnimationFrame(function scroll() {
    // The page was closed under the finger.
    if (!row.isConnected) return;
    const { top, bottom } = scroller.getBoundingClientRect();
    const beyond = Math.max(finger - (bottom - EDGE), 0) - Math.max(top + EDGE - finger, 0);
    scroller.scrollTop += Math.min(Math.max(beyond / 6, -FASTEST_SCROLL), FASTEST_SCROLL);
    if (beyond !== 0) follow();
    frame = requestAnimationFrame(scroll);
  });

  return new Promise((resolve) => {
    const listeners = new AbortController();
    const { signal } = listeners;
    const end = (place: number) => {
      listeners.abort();
      cancelAnimationFrame(frame);
      resolve(place);
    };
    row.setPointerCapture(press.pointerId);
    row.addEventListener(
      "pointermove",
      (event) => {
        finger = event.clientY;
        follow();
      },
      { signal },
    );
    row.addEventListener("pointerup", () => end(to), { signal });
    row.addEventListener("lostpointercapture", () => end(from), { signal });
  });
}
