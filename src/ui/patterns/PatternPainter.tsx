import { useEffect, useRef } from "react";
import styles from "./PatternPainter.module.css";
import { type PatternFamily, paintPattern, patternFamilyOf } from "./paintPattern";

interface PatternPainterProps {
  /** A whole number: the same one gives the same picture, on every device. */
  seed: number;
  /** Chosen by the seed when not given. */
  family?: PatternFamily;
}

/** Fills the box that it is in with a pattern. Up to 56 by 56 it is drawn as a badge. */
export function PatternPainter({ seed, family = patternFamilyOf(seed) }: PatternPainterProps) {
  const ref = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const element = ref.current!;
    const observer = new ResizeObserver(([entry]) => {
      const { width, height } = entry!.contentRect;
      element.width = Math.round(width * devicePixelRatio);
      element.height = Math.round(height * devicePixelRatio);
      const canvas = element.getContext("2d")!;
      canvas.scale(devicePixelRatio, devicePixelRatio);
      paintPattern(canvas, width, height, seed, family);
    });
    observer.observe(element);
    return () => observer.disconnect();
  }, [seed, family]);
  return <canvas ref={ref} className={styles.pattern} />;
}
