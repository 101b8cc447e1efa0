import type { ChartPart } from "./PieChart";

/** A piece of a pie with a radius of 100, around its middle. */
interface PieSlice extends ChartPart {
  /** Of the whole pie, from 0 to 1. */
  share: number;
  /** Where it begins, in turns from the right. */
  start: number;
  radius: number;
  /** The middle of its value. */
  x: number;
  y: number;
  /** Whether there is room for the value. The others stand in the legend. */
  holdsValue: boolean;
}

/** Between the top and the right. */
const FIRST_ANGLE = -1 / 8;
/** How far the values stand from the middle of the pie, as a share of the slice. */
const VALUE_PLACE = 0.7;
/** About the size of a letter in a pie of 200. */
const LETTER = { width: 8, height: 14 };

/** The first slice reaches the edge, each later one a little less far. */
function sliceRadius(index: number, count: number): number {
  return 70 + (30 * (count - index)) / count;
}

export function pieSlices(parts: readonly ChartPart[]): PieSlice[] {
  const total = parts.reduce((sum, part) => sum + part.value, 0);
  let end = FIRST_ANGLE;
  return parts.map((part, index) => {
    const start = end;
    const share = total > 0 ? part.value / total : 0;
    end += share;
    const radius = sliceRadius(index, parts.length);
    const angle = 2 * Math.PI * (start + share / 2);
    const distance = VALUE_PLACE * radius;
    return {
      ...part,
      share,
      start,
      radius,
      x: distance * Math.cos(angle),
      y: distance * Math.sin(angle),
      holdsValue: share > 0 && hasRoom(part.valueText, angle, share, radius),
    };
  });
}

/** A value is a box that lies level, whichever way its slice points. */
function hasRoom(text: string, angle: number, share: number, radius: number): boolean {
  const [across, along] = [Math.abs(Math.sin(angle)), Math.abs(Math.cos(angle))];
  const [width, height] = [text.length * LETTER.width, LETTER.height];
  const isLongEnough = along * width + across * height <= 2 * (1 - VALUE_PLACE) * radius;
  if (share >= 0.5) return text !== "" && isLongEnough;
  const chord = 2 * VALUE_PLACE * radius * Math.sin(Math.PI * share);
  return text !== "" && isLongEnough && across * width + along * height <= chord;
}
