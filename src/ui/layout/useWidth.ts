import { type RefObject, useLayoutEffect, useState } from "react";

/** The width of an element, for what cannot be laid out by style alone; 0 until it is on screen. */
export function useWidth(element: RefObject<HTMLElement | null>): number {
  const [width, setWidth] = useState(0);
  useLayoutEffect(() => {
    const read = () => {
      // A page that is hidden for a while has none.
      if (element.current!.clientWidth > 0) setWidth(element.current!.clientWidth);
    };
    read();
    const sizes = new ResizeObserver(read);
    sizes.observe(element.current!);
    return () => sizes.disconnect();
  }, [element]);
  return width;
}
