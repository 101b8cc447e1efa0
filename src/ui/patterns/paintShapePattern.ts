import type { PatternSheet } from "./paintPattern";
import { entryOfSeed, remainder, SeededRandom } from "./SeededRandom";

const KINDS = ["hexagon", "triangle", "star", "diamond", "circle", "square"] as const;
type ShapeKind = (typeof KINDS)[number];

/** Corners on a circle around the middle; every second one may lie further in. */
function corners(count: number, turn: number, innerShare = 1): [x: number, y: number][] {
  return Array.from({ length: count }, (_, index) => {
    const angle = turn + (2 * Math.PI * index) / count;
    const distance = index % 2 ? innerShare : 1;
    return [distance * Math.cos(angle), distance * Math.sin(angle)];
  });
}

/** Around (0, 0), as large as a radius of 1. */
const outlines: Record<Exclude<ShapeKind, "circle">, [x: number, y: number][]> = {
  hexagon: corners(6, -Math.PI / 6),
  triangle: corners(3, -Math.PI / 2),
  star: corners(10, -Math.PI / 2, 0.5),
  diamond: corners(4, -Math.PI / 2),
  square: [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ],
};

function fillShape(canvas: CanvasRenderingContext2D, kind: ShapeKind, x: number, y: number, radius: number) {
  canvas.beginPath();
  if (kind === "circle") canvas.arc(x, y, radius, 0, 2 * Math.PI);
  else for (const [right, down] of outlines[kind]) canvas.lineTo(x + right * radius, y + down * radius);
  canvas.fill();
}

/** Shapes that fit against each other and differ in strength; a ring of them on a badge. */
export function paintShapePattern({ canvas, width, height, seed, random, isSmall }: PatternSheet): void {
  const kind = entryOfSeed(KINDS, seed);
  if (isSmall) {
    const third = Math.min(width, height) / 3;
    const count = kind === "triangle" ? 3 : 6;
    for (let index = 0; index < count; index++) {
      const angle = (2 * Math.PI * index) / count - Math.PI / 6;
      const x = width / 2 + 1.7 * third * Math.cos(angle);
      const y = height / 2 + 1.7 * third * Math.sin(angle);
      const own = new SeededRandom(
        remainder(1000 * seed + 100 * index + Math.trunc(x) + Math.trunc(y), 1000),
      );
      canvas.globalAlpha = 0.4 + 0.6 * own.nextDouble();
      fillShape(canvas, kind, x, y, 0.6 * third);
    }
    return;
  }

  const radius = 30 + 40 * random.nextDouble();
  const pitch = 2 * radius;
  const isStaggered = kind === "hexagon" || kind === "triangle";
  const rowPitch = isStaggered ? radius * Math.sqrt(3) : pitch;
  const columns = Math.ceil(width / pitch);
  for (let row = 0; row <= Math.ceil(height / rowPitch); row++) {
    for (let column = 0; column <= columns; column++) {
      const x = column * pitch + (isStaggered && row % 2 ? radius : 0);
      if (x > width + pitch) continue;
      const own = new SeededRandom(remainder(10000 * seed + 100 * row * (columns + 1) + 100 * column, 10000));
      canvas.globalAlpha = 0.3 + 0.7 * own.nextDouble();
      fillShape(canvas, kind, x, row * rowPitch, radius);
    }
  }
}
