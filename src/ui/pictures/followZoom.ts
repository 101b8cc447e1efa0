import type { Unsubscribe } from "@/storage/EventStream";

const LARGEST = 5;
/** How large a double tap makes the picture. */
const CLOSE_UP = 2.5;
/** An unenlarged picture that is let go this many pixels from its place is put away. */
const AWAY = 120;

interface Point {
  x: number;
  y: number;
}

/**
 * Lets fingers, or a mouse and its wheel, enlarge a picture and move it about on its stage. `putAway` is called when
 * the reader flings it off.
 */
export function followZoom(stage: HTMLElement, picture: HTMLElement, putAway: () => void): Unsubscribe {
  const fingers = new Map<number, Point>();
  let scale = 1;
  let place: Point = { x: 0, y: 0 };

  function show(isSettling = false): void {
    picture.style.transition = isSettling ? "transform 200ms ease-out" : "none";
    picture.style.transform = `translate(${place.x}px, ${place.y}px) scale(${scale})`;
  }

  /** From the middle of the stage, as the picture's place is. */
  function pointOf({ clientX, clientY }: MouseEvent): Point {
    const { left, top, width, height } = stage.getBoundingClientRect();
    return { x: clientX - left - width / 2, y: clientY - top - height / 2 };
  }

  /** What lies under `point` stays there. */
  function zoom(wanted: number, point: Point): void {
    const next = Math.min(Math.max(wanted, 1), LARGEST);
    const growth = next / scale;
    place = { x: point.x - (point.x - place.x) * growth, y: point.y - (point.y - place.y) * growth };
    scale = next;
  }

  /** An enlarged picture leaves no gap at the edges of the stage; any other goes back to its place. */
  function settle(): void {
    const within = (value: number, size: number, room: number) => {
      const most = Math.max((size * scale - room) / 2, 0);
      return Math.min(Math.max(value, -most), most);
    };
    place = {
      x: within(place.x, picture.offsetWidth, stage.offsetWidth),
      y: within(place.y, picture.offsetHeight, stage.offsetHeight),
    };
    show(true);
  }

  function onMove(event: PointerEvent): void {
    const before = fingers.get(event.pointerId);
    if (!before) return;
    const now = pointOf(event);
    const other = [...fingers].find(([id]) => id !== event.pointerId)?.[1];
    fingers.set(event.pointerId, now);
    if (other) {
      const distance = (to: Point) => Math.hypot(to.x - other.x, to.y - other.y);
      zoom((scale * distance(now)) / Math.max(distance(before), 1), other);
    } else {
      place = { x: place.x + now.x - before.x, y: place.y + now.y - before.y };
    }
    show();
  }

  function onEnd({ pointerId }: PointerEvent): void {
    if (!fingers.delete(pointerId) || fingers.size > 0) return;
    if (scale === 1 && Math.hypot(place.x, place.y) > AWAY) putAway();
    else settle();
  }

  const listeners = new AbortController();
  const { signal } = listeners;
  stage.addEventListener(
    "pointerdown",
    (event) => {
      stage.setPointerCapture(event.pointerId);
      fingers.set(event.pointerId, pointOf(event));
    },
    { signal },
  );
  stage.addEventListener("pointermove", onMove, { signal });
  stage.addEventListener("pointerup", onEnd, { signal });
  stage.addEventListener("pointercancel", onEnd, { signal });
  stage.addEventListener(
    "dblclick",
    (event) => {
      zoom(scale > 1 ? 1 : CLOSE_UP, pointOf(event));
      settle();
    },
    { signal },
  );
  stage.addEventListener(
    "wheel",
    (event) => {
      event.preventDefault();
      zoom(scale * Math.exp(-event.deltaY / 300), pointOf(event));
      settle();
    },
    { signal, passive: false },
  );
  return () => listeners.abort();
}
