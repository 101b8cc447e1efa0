import { type RefObject, useEffect, useEffectEvent } from "react";
import { scrollerOf } from "@/ui/layout/scroller";

/** So near, the reader will soon want more. Stores are not asked for pages that he never sees. */
const NEAR = "400px";

/** Tells when the end of a list comes near, and again after each time that its content changed and it still is. */
export function useNearEnd(end: RefObject<HTMLElement | null>, content: unknown, onNear: () => void): void {
  const tell = useEffectEvent(onNear);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a list that grew is looked at again
  useEffect(() => {
    const sight = new IntersectionObserver(([entry]) => entry!.isIntersecting && tell(), {
      root: scrollerOf(end.current!),
      rootMargin: NEAR,
    });
    sight.observe(end.current!);
    return () => sight.disconnect();
  }, [end, content]);
}
