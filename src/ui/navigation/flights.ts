import { isMotionReduced } from "../motion/isMotionReduced";

/**
 * A picture that the page below shows, too, comes flying from there when its page opens, and flies back when it
 * closes. The page marks the place of that picture with `data-flies`.
 */
const TIMING = { duration: 300, easing: "cubic-bezier(0.25, 0.8, 0.25, 1)", fill: "both" } as const;

/** What the reader tapped last: of several equal pictures, the one there opened the page. */
let tapped: Element | null = null;
globalThis.addEventListener?.("click", ({ target }) => (tapped = target as Element), true);

/** From which picture each page came flying. */
const origins = new WeakMap<HTMLElement, HTMLImageElement>();

/** The layer of a page, and in it the page itself, which may be on its way in or out. */
interface Place {
  layer: HTMLElement;
  content: HTMLElement;
}

function pageBelow(layer: Element): Element | null {
  const before = layer.previousElementSibling;
  return !before || before.role === "main" ? before : pageBelow(before);
}

function flierOf({ content }: Place): HTMLImageElement | null {
  return content.querySelector("[data-flies] img");
}

/** The same picture below, where the reader sees it: the one from which it came, else the one nearest to the tap. */
function twinOf({ src }: HTMLImageElement, { layer }: Place): HTMLImageElement | undefined {
  const stage = layer.getBoundingClientRect();
  const isSeen = ({ left, right, top, bottom }: DOMRect) =>
    left >= stage.left && right <= stage.right && top >= stage.top && bottom <= stage.bottom;
  const images = pageBelow(layer)?.querySelectorAll("img") ?? [];
  const equal = [...images].filter((image) => image.src === src && isSeen(image.getBoundingClientRect()));
  const origin = origins.get(layer);
  if (origin && equal.includes(origin)) return origin;
  for (let box = tapped; box; box = box.parentElement) {
    const nearest = equal.find((image) => box?.contains(image));
    if (nearest) return nearest;
  }
  return equal[0];
}

function fly(image: HTMLImageElement, place: Place, direction: "in" | "back"): void {
  const origin = twinOf(image, place);
  const twin = origin?.parentElement;
  const frame = image.parentElement!;
  const isFlying = frame.style.visibility !== "";
  if (!origin || !twin || isFlying) return;
  origins.set(place.layer, origin);

  const [stage, page, far, near] = [place.layer, place.content, twin, frame].map((each) =>
    each.getBoundingClientRect(),
  ) as [DOMRect, DOMRect, DOMRect, DOMRect];
  const left = near.left - page.left;
  const top = near.top - page.top;
  const copy = frame.cloneNode(true) as HTMLElement;
  copy.ariaHidden = "true";
  Object.assign(copy.style, {
    position: "absolute",
    left: `${left}px`,
    top: `${top}px`,
    transformOrigin: "0 0",
  });
  place.layer.append(copy);
  for (const each of [frame, twin]) each.style.visibility = "hidden";

  const away = `translate(${far.left - stage.left - left}px, ${far.top - stage.top - top}px) scale(${far.width / near.width})`;
  const flight = copy.animate({ transform: direction === "in" ? [away, "none"] : ["none", away] }, TIMING);
  const land = () => {
    copy.remove();
    for (const each of [frame, twin]) each.style.visibility = "";
  };
  flight.finished.then(land, land);
}

export function flyIn(place: Place, arrival: Promise<void>): void {
  if (isMotionReduced()) return;
  // A page may read its book from the device first.
  const observer = new MutationObserver(start);
  function start(): void {
    const image = flierOf(place);
    if (!image) return;
    observer.disconnect();
    fly(image, place, "in");
  }
  observer.observe(place.content, { childList: true, subtree: true });
  arrival.finally(() => observer.disconnect());
  start();
}

export function flyBack(place: Place): void {
  const image = flierOf(place);
  if (image && !isMotionReduced()) fly(image, place, "back");
}
