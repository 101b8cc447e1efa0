import { type RefObject, useLayoutEffect, useState } from "react";

/** By how much an element has to be made smaller to fit into another one; 1 while it does. */
export function useFittingScale(
  room: RefObject<HTMLElement | null>,
  element: RefObject<HTMLElement | null>,
): number {
  const [scale, setScale] = useState(1);
  useLayoutEffect(() => {
    const [outer, inner] = [room.current!, element.current!];
    const measure = () => {
      // Sizes as laid out, before anything is scaled.
      if (inner.offsetHeight > 0) setScale(Math.min(1, outer.clientHeight / inner.offsetHeight));
    };
    measure();
    const sizes = new ResizeObserver(measure);
    sizes.observe(outer);
    sizes.observe(inner);
    return () => sizes.disconnect();
  }, [room, element]);
  return scale;
}
