import type { CSSProperties } from "react";
import styles from "./PieChart.module.css";

/** One part of a whole. */
export interface ChartPart {
  value: number;
  /** Stands on the slice: a count, a duration, a percentage. */
  valueText: string;
  label: string;
  /** As CSS writes it; each part has its own. */
  color: string;
}

/** Between the top and the right, in turns from the right. */
const FIRST_ANGLE = -1 / 8;

/** The first slice reaches the edge, each later one a little less far. */
function sliceRadius(index: number, count: number): number {
  return 70 + (30 * (count - index)) / count;
}

/** A pie as wide as the box it is in, up to 200. */
export function PieChart({ parts, sliceStyle }: { parts: ChartPart[]; sliceStyle?: CSSProperties }) {
  const total = parts.reduce((sum, part) => sum + part.value, 0);
  let end = FIRST_ANGLE;
  const slices = parts.map((part, index) => {
    const start = end;
    const share = total > 0 ? part.value / total : 0;
    end += share;
    return { ...part, share, start, radius: sliceRadius(index, parts.length) };
  });
  return (
    <svg viewBox="-100 -100 200 200" className={styles.pie} aria-hidden="true">
      {total > 0 ? (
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
      {total > 0 ? (
        slices.map(({ color, valueText, share, start, radius }) => {
          const angle = 2 * Math.PI * (start + share / 2);
          const translate = `${0.7 * radius * Math.cos(angle)}px ${0.7 * radius * Math.sin(angle)}px`;
          return (
            share > 0 &&
            valueText && (
              <text key={color} style={{ ...sliceStyle, translate }}>
                {valueText}
              </text>
            )
          );
        })
      ) : (
        <text style={sliceStyle}>-</text>
      )}
    </svg>
  );
}
