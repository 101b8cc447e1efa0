import type { Unsubscribe } from "@/platform/EventStream";

const LARGEST = 5;
/** How large a double tap makes the picture. */
const CLOSE_UP = 2;
/** From here on a picture counts as enlarged, and a finger moves it about. */
const ENLARGED = 1.01;
/** An unenlarged picture is put away when it is let go this many pixels from its place, or so fast, in pixels a millisecond. */
const AWAY = 100;
const FLING = 0.8;
/** A finger that moved less far has tapped. */
const SLACK = 8;
const DOUBLE_TAP = 300;

interface Point {
  x: number;
  y: number;
}

/**
 * Lets fingers, or a mouse and its wheel, enlarge a picture and move it about on its stage. `putAway` is called when
 * the reader taps it or flings it off. On the way there the stage has the property --gone, from 0 to 1.
 */
export function followZoom(stage: HTMLElement, picture: HTMLElement, putAway: () => void): Unsubscribe {
  const fingers = new Map<number, Point>();
  let scale = 1;
  let place: Point = { x: 0, y: 0 };
  let hasMoved = false;
  let speed = 0;
  let movedAt = 0;
  let firstTap: ReturnType<typeof setTimeout> | undefined;

  function show(isSettling = false): void {
    const distance = scale < ENLARGED ? Math.hypot(place.x, place.y) : 0;
    const shrunk = scale * (1 - Math.min(distance / 1500, 0.2));
    picture.style.transition = isSettling ? "transform 200ms ease-out" : "none";
    picture.style.transform = `translate(${place.x}px, ${place.y}px) scale(${shrunk})`;
    stage.style.setProperty("--gone", String(Math.min(distance / 300, 0.6)));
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
    const way = Math.hypot(now.x - before.x, now.y - before.y);
    if (!hasMoved && way < SLACK) return;
    hasMoved = true;
    speed = way / Math.max(event.timeStamp - movedAt, 1);
    movedAt = event.timeStamp;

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

  function onTap(point: Point): void {
    clearTimeout(firstTap);
    if (firstTap === undefined) {
      firstTap = setTimeout(putAway, DOUBLE_TAP);
      return;
    }
    firstTap = undefined;
    zoom(scale < ENLARGED ? CLOSE_UP : 1, point);
    settle();
  }

  function onEnd(event: PointerEvent): void {
    if (!fingers.delete(event.pointerId) || fingers.size > 0) return;
    if (event.type === "pointerup" && !hasMoved) {
      onTap(pointOf(event));
      return;
    }
    const isFlung = speed > FLING && event.timeStamp - movedAt < 100;
    const isAway = scale < ENLARGED && (isFlung || Math.hypot(place.x, place.y) > AWAY);
    if (isAway && event.type === "pointerup") putAway();
    else settle();
  }

  const listeners = new AbortController();
  const { signal } = listeners;
  stage.addEventListener(
    "pointerdown",
    (event) => {
      if (event.button !== 0) return;
      stage.setPointerCapture(event.pointerId);
      hasMoved = fingers.size > 0;
      movedAt = event.timeStamp;
      fingers.set(event.pointerId, pointOf(event));
    },
    { signal },
  );
  stage.addEventListener("pointermove", onMove, { signal });
  stage.addEventListener("pointerup", onEnd, { signal });
  stage.addEventListener("pointercancel", onEnd, { signal });
  stage.addEventListener(
    "wheel",
    (event) => {
      event.preventDefault();
      zoom(scale * Math.exp(-event.deltaY / 300), pointOf(event));
      settle();
    },
    { signal, passive: false },
  );
  return () => {
    clearTimeout(firstTap);
    listeners.abort();
  };
}
