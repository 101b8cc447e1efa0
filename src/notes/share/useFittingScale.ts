import { type RefObject, useLayoutEffect, useState } from "react";

/** Words that are smaller than this are looked for no further. */
const SMALLEST = 0.1;
const STEPS = 8;

/**
 * By how much an element has to be made smaller to fit into another one; 1 while it does. One that `widens` gets its
 * lines set anew for it: then words fill the whole width, and are as large as they can be.
 */
export function useFittingScale(
  room: RefObject<HTMLElement | null>,
  element: RefObject<HTMLElement | null>,
  widens = false,
): number {
  const [scale, setScale] = useState(1);
  useLayoutEffect(() => {
    const [outer, inner] = [room.current!, element.current!];
    // Sizes as laid out, before anything is scaled.
    const measure = () => {
      if (inner.offsetHeight > 0) setScale((widens ? widen : shrink)(inner, outer.clientHeight));
    };
    measure();
    const sizes = new ResizeObserver(measure);
    sizes.observe(outer);
    sizes.observe(inner);
    return () => {
      sizes.disconnect();
      inner.style.inlineSize = "";
    };
  }, [room, element, widens]);
  return scale;
}

function shrink(element: HTMLElement, height: number): number {
  return Math.min(1, height / element.offsetHeight);
}

/** Makes it as wide as it may be when it is scaled back to the width that it has now. */
function widen(element: HTMLElement, height: number): number {
  const scaleAt = (share: number) => {
    element.style.inlineSize = `${100 / share}%`;
    return Math.min(share, height / element.offsetHeight);
  };
  const whole = scaleAt(1);
  if (whole === 1) return 1;
  let [small, large] = [SMALLEST, 1];
  for (let step = 0; step < STEPS; step++) {
    const middle = (small + large) / 2;
    if (scaleAt(middle) === middle) small = middle;
    else large = middle;
  }
  // A picture or a calendar only grows with its width.
  const widened = scaleAt(small);
  return widened > whole ? widened : scaleAt(1);
}
