import { type RefCallback, useCallback, useState } from "react";

/** Whether an element has gone out of sight at the top of the page, below the buttons that stand there. */
export function useIsScrolledAway(covered = 76): [watch: RefCallback<Element>, isAway: boolean] {
  const [isAway, setAway] = useState(false);
  const watch = useCallback(
    (element: Element | null) => {
      if (!element) return;
      const observer = new IntersectionObserver(
        (entries) => {
          const { bottom, height } = entries.at(-1)!.boundingClientRect;
          // Under another page it has no size.
          if (height > 0) setAway(bottom <= covered);
        },
        { rootMargin: `${-covered}px 0px 0px` },
      );
      observer.observe(element);
      return () => observer.disconnect();
    },
    [covered],
  );
  return [watch, isAway];
}
