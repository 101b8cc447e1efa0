import { type UIEvent, useState } from "react";

/**
 * How far a page has scrolled under its header: 0 at its top, 1 once the header is wholly collapsed.
 * Give the handler to the element that scrolls, and as `range` the way that it takes.
 */
export function useScrollProgress(range: () => number): [number, (event: UIEvent<HTMLElement>) => void] {
  const [progress, setProgress] = useState(0);
  return [
    progress,
    (event) => {
      // Scroll events of lists inside the page pass by here, too.
      if (event.target !== event.currentTarget) return;
      setProgress(Math.min(Math.max(event.currentTarget.scrollTop / range(), 0), 1));
    },
  ];
}
