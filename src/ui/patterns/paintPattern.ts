import { paintIconPattern } from "./paintIconPattern";
import { paintLinePattern } from "./paintLinePattern";
import { paintShapePattern } from "./paintShapePattern";
import { patternColours } from "./patternColours";
import { entryOfSeed, SeededRandom } from "./SeededRandom";

/** What the pattern of a seed is painted on. Colours are set; a stroke or fill only chooses its opacity. */
export interface PatternSheet {
  canvas: CanvasRenderingContext2D;
  width: number;
  height: number;
  seed: number;
  random: SeededRandom;
  /** A badge: few figures, drawn to be recognised. */
  isSmall: boolean;
}

const painters = { icon: paintIconPattern, line: paintLinePattern, shape: paintShapePattern };

export type PatternFamily = keyof typeof painters;

export function patternFamilyOf(seed: number): PatternFamily {
  return entryOfSeed(["icon", "line", "shape"], seed);
}

/** Shapes leave the ground as it is; the other families fill it. */
export function paintPattern(
  canvas: CanvasRenderingContext2D,
  width: number,
  height: number,
  seed: number,
  family: PatternFamily,
): void {
  // A side of nothing would give cells of no size, and rows without end.
  if (width <= 0 || height <= 0) return;
  const [background, foreground] = patternColours(seed);
  if (family !== "shape") {
    canvas.fillStyle = background;
    canvas.fillRect(0, 0, width, height);
  }
  canvas.fillStyle = foreground;
  canvas.strokeStyle = foreground;
  const isSmall = width <= 56 && height <= 56;
  painters[family]({ canvas, width, height, seed, random: new SeededRandom(seed), isSmall });
}
