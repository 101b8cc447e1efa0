import { paintCableKnit, paintChainStitch, paintDiagonalKnit } from "./knitPatterns";
import type { PatternSheet } from "./paintPattern";
import { paintRadial } from "./paintRadial";
import { entryOfSeed, remainder, SeededRandom } from "./SeededRandom";

/** Paints lines on the sheet; `strength` is how opaque they are as a whole. */
type LinePainter = (sheet: PatternSheet, strength: number) => void;

/** Each kind with what makes it as strong as the others: thin lines look fainter than thick ones. */
const KINDS: [paint: LinePainter, factor: number][] = [
  [paintGrid, 0.7],
  [paintRadial, 1.2],
  [paintWave, 1],
  [paintChainStitch, 1.2],
  [paintCrosshatch, 0.7],
  [paintCableKnit, 1],
  [paintDiagonalKnit, 1],
];

/** A texture of lines: a grid, waves, rays or a knitted pattern. */
export function paintLinePattern(sheet: PatternSheet): void {
  const [paint, factor] = entryOfSeed(KINDS, sheet.seed);
  const strength = sheet.isSmall
    ? 0.6 + 0.4 * sheet.random.nextDouble()
    : (0.3 + 0.5 * new SeededRandom(0).nextDouble()) * factor;
  paint(sheet, strength);
}

/** One pixel of the screen, however many it has to a point. */
function hairline(canvas: CanvasRenderingContext2D): number {
  return 1 / canvas.getTransform().a;
}

function paintGrid({ canvas, width, height, random }: PatternSheet, strength: number): void {
  const spacing = 20 + 30 * random.nextDouble();
  canvas.beginPath();
  for (let x = 0; x <= width; x += spacing) {
    canvas.moveTo(x, 0);
    canvas.lineTo(x, height);
  }
  for (let y = 0; y <= height; y += spacing) {
    canvas.moveTo(0, y);
    canvas.lineTo(width, y);
  }
  canvas.globalAlpha = strength;
  canvas.lineWidth = hairline(canvas);
  canvas.stroke();
}

function paintCrosshatch({ canvas, width, height, random }: PatternSheet, strength: number): void {
  const diagonal = Math.hypot(width, height);
  const spacing = 15 + 25 * random.nextDouble();
  canvas.beginPath();
  for (let start = -diagonal; start <= diagonal; start += spacing) {
    canvas.moveTo(0, start);
    canvas.lineTo(width, start + height);
    canvas.moveTo(width, start);
    canvas.lineTo(0, start + height);
  }
  canvas.globalAlpha = strength;
  canvas.lineWidth = hairline(canvas);
  canvas.stroke();
}

function paintWave({ canvas, width, height, seed, random }: PatternSheet, strength: number): void {
  const count = random.nextInt(2) + 5;
  const pace = 0.05 + 0.06 * random.nextDouble();
  for (let index = 0; index < count; index++) {
    const own = new SeededRandom(remainder(5000 * seed + 100 * index, 10000));
    const amplitude = (height / (2 * count)) * (0.4 + 1.2 * own.nextDouble());
    const frequency = pace * (0.5 + own.nextDouble());
    const middle = (height / (count + 1)) * (index + 1);
    canvas.lineWidth = 0.3 + 6.7 * own.nextDouble();
    canvas.globalAlpha = strength * (0.2 + 0.8 * own.nextDouble());
    canvas.beginPath();
    canvas.moveTo(0, middle);
    for (let x = 0; x <= width; x += 1.5) {
      canvas.lineTo(x, middle + amplitude * Math.sin(frequency * x + (index * Math.PI) / 2));
    }
    canvas.stroke();
  }
}
