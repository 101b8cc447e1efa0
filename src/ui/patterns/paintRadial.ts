/*
 * Paints around the middle of the sheet in three passes: the fields first, then the rays and the
 * rings, so that the lines lie over the fills. All passes share `radii` and `angleOf`, which keeps
 * lines and fields on the same edges. Each field and each piece of line has a generator seeded
 * from its position.
 */
import type { PatternSheet } from "./paintPattern";
import { remainder, SeededRandom } from "./SeededRandom";

/** Rays and rings around the middle, with the fields between them in different strengths. */
export function paintRadial({ canvas, width, height, seed, random }: PatternSheet, strength: number): void {
  const sectors = random.nextInt(16) + 8;
  const rings = random.nextInt(5) + 3;
  const largest = Math.max(width, height) / 2;
  const radii = Array.from({ length: rings }, (_, index) => {
    const own = new SeededRandom(remainder(2000 * seed + 100 * (index + 1), 1000));
    // With 4 rings and a largest radius of 100, the first ring lies between 22.5 and 27.5.
    return (largest / rings) * (index + 1) * (0.9 + 0.2 * own.nextDouble());
  });
  // One radius more than `rings`: fields stop at the last ring, while rays and circles also reach
  // this outer one.
  radii.push(largest);
  const innerRadius = (ring: number) => (ring === 0 ? 0 : radii[ring - 1]!);
  const angleOf = (sector: number) => (2 * Math.PI * sector) / sectors;

  const setLine = (lineSeed: number) => {
    const own = new SeededRandom(remainder(lineSeed, 10000));
    canvas.lineWidth = 0.5 + 6.5 * own.nextDouble();
    canvas.globalAlpha = strength * (0.3 + 0.7 * own.nextDouble());
  };

  canvas.save();
  canvas.translate(width / 2, height / 2);
  for (let ring = 0; ring < rings; ring++) {
    for (let sector = 0; sector < sectors; sector++) {
      const own = new SeededRandom(remainder(30000 * seed + 1000 * ring + 10 * sector, 10000));
      canvas.globalAlpha = strength * (0.1 + 0.4 * own.nextDouble());
      canvas.beginPath();
      canvas.arc(0, 0, radii[ring]!, angleOf(sector), angleOf(sector + 1));
      // Runs back along the inner edge in the opposite direction, which closes the field. In ring
      // 0 the inner radius is 0, so the field is a wedge from the middle.
      canvas.arc(0, 0, innerRadius(ring), angleOf(sector + 1), angleOf(sector), true);
      canvas.fill();
    }
  }
  for (let sector = 0; sector < sectors; sector++) {
    const right = Math.cos(angleOf(sector));
    const down = Math.sin(angleOf(sector));
    for (const [ring, radius] of radii.entries()) {
      // Rays are drawn piece by piece, because width and opacity change at each ring.
      setLine(10000 * seed + 100 * sector + 10 * ring);
      canvas.beginPath();
      canvas.moveTo(right * innerRadius(ring), down * innerRadius(ring));
      canvas.lineTo(right * radius, down * radius);
      canvas.stroke();
    }
  }
  for (const [ring, radius] of radii.entries()) {
    for (let sector = 0; sector < sectors; sector++) {
      setLine(20000 * seed + 1000 * ring + 10 * sector);
      canvas.beginPath();
      canvas.arc(0, 0, radius, angleOf(sector), angleOf(sector + 1));
      canvas.stroke();
    }
  }
  canvas.restore();
}
