import type { CSSProperties } from "react";
import styles from "./PieChart.module.css";
import { pieSlices } from "./pieSlices";

/** One part of a whole. */
export interface ChartPart {
  value: number;
  /** Stands on the slice: a count, a duration, a percentage. */
  valueText: string;
  label: string;
  /** As CSS writes it; each part has its own. */
  color: string;
}

/** A pie as wide as the box it is in, up to 200. */
export function PieChart({ parts, sliceStyle }: { parts: ChartPart[]; sliceStyle?: CSSProperties }) {
  const slices = pieSlices(parts);
  const isEmpty = slices.every(({ share }) => share === 0);
  return (
    <svg viewBox="-100 -100 200 200" className={styles.pie} aria-hidden="true">
      {!isEmpty ? (
        // A slice is a piece of a ring that is as thick as the pie.
        slices.map(({ color, share, start, radius }) => (
          <circle
            key={color}
            r={radius / 2}
            pathLength="1"
            style={{
              stroke: color,
              strokeWidth: radius,
              strokeDasharray: `${share} ${1 - share}`,
              strokeDashoffset: -start,
            }}
          />
        ))
      ) : (
        <circle r="50" className={styles.empty} />
      )}
      {isEmpty && <text style={sliceStyle}>-</text>}
      {slices
        .filter(({ holdsValue }) => holdsValue)
        .map(({ color, valueText, x, y }) => (
          <text key={color} style={{ ...sliceStyle, translate: `${x}px ${y}px` }}>
            {valueText}
          </text>
        ))}
    </svg>
  );
}
