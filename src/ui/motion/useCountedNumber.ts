import { useEffect, useRef, useState } from "react";
import { cubicBezier } from "./cubicBezier";
import { isMotionReduced } from "./isMotionReduced";

const easeInOut = cubicBezier(0.42, 0, 0.58, 1);

/** Counts from 0, and later from the number shown last, to the given one. The caller writes it as it likes. */
export function useCountedNumber(
  target: number,
  duration: number,
  curve: (share: number) => number = easeInOut,
): number {
  const [shown, setShown] = useState(() => (isMotionReduced() ? target : 0));
  const last = useRef(shown);
  useEffect(() => {
    const from = last.current;
    if (from === target) return;
    const start = performance.now();
    const step = (now: number) => {
      const share = isMotionReduced() ? 1 : (now - start) / duration;
      last.current = share < 1 ? from + (target - from) * curve(share) : target;
      setShown(last.current);
      if (share < 1) frame = requestAnimationFrame(step);
    };
    let frame = requestAnimationFrame(step);
    return () => cancelAnimationFrame(frame);
  }, [target, duration, curve]);
  return shown;
}
