import styles from "./corners.module.css";

/** Where the right angle lies. */
export type TrianglePosition = "leftTop" | "rightTop" | "rightBottom" | "leftBottom";

interface CornerTrianglePainterProps {
  position: TrianglePosition;
  /** How far it reaches along the side of the box; it always takes the whole top or bottom. */
  leg?: number;
  opacity?: number;
}

/** Shades one corner of the box it is in, over a pattern. */
export function CornerTrianglePainter({ position, leg = 300, opacity = 0.2 }: CornerTrianglePainterProps) {
  const outlines: Record<TrianglePosition, string> = {
    leftTop: `0 0, 100% 0, 0 ${leg}px`,
    rightTop: `100% 0, 0 0, 100% ${leg}px`,
    rightBottom: `100% 100%, 0 100%, 100% calc(100% - ${leg}px)`,
    leftBottom: `0 100%, 100% 100%, 0 calc(100% - ${leg}px)`,
  };
  return <span className={styles.triangle} style={{ clipPath: `polygon(${outlines[position]})`, opacity }} />;
}
