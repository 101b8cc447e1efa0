/*
 * Three line painters that `paintLinePattern` chooses from by seed. They take the colour already
 * set on the canvas and vary only opacity and width, with `strength` as the upper bound of the
 * opacity. Chain stitch and cable knit draw their overall measures from the sheet's generator, so
 * the order of those draws is part of the picture. Single loops, cables and bands of rows get
 * generators of their own, seeded from their position.
 */
import type { PatternSheet } from "./paintPattern";
import { remainder, SeededRandom } from "./SeededRandom";

/** Rows of loops, each joined to the next one beside and below it. */
export function paintChainStitch(sheet: PatternSheet, strength: number): void {
  const { canvas, width, height, seed, random } = sheet;
  const size = 40 + 40 * random.nextDouble();
  const radius = size / 2;
  const pitch = 1.3 * size;
  const rows = Math.min(Math.ceil((height + size) / pitch), 2000);
  // Bounds the work on a huge sheet; the loop below also skips what lies wholly beyond the right
  // or bottom edge.
  const columns = Math.min(Math.ceil((width + size) / pitch), 2000);
  const shiftOf = (row: number) => (row % 2 ? pitch / 2 : 0);

  canvas.lineWidth = 2 + 2 * random.nextDouble();
  canvas.lineCap = "round";
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      // Seeded by position, a loop keeps its opacity whatever is drawn before it: seed 3, row 1,
      // column 2 gives 15200, and so 5200.
      const own = new SeededRandom(remainder(5000 * seed + 100 * row + 50 * column, 10000));
      const x = column * pitch + shiftOf(row);
      const y = row * pitch;
      if (x > width + size || y > height + size) continue;
      const end = x + radius;
      canvas.globalAlpha = strength * (0.4 + 0.6 * own.nextDouble());
      canvas.beginPath();
      canvas.arc(x, y, radius, Math.PI, 2 * Math.PI);
      canvas.bezierCurveTo(x - 0.3 * radius, y + 0.5 * radius, x + 0.3 * radius, y + 0.5 * radius, end, y);
      canvas.stroke();
      canvas.beginPath();
      if (column < columns - 1) {
        canvas.moveTo(end, y);
        canvas.lineTo(x + pitch - radius, y);
      }
      // The link ends at the top of the loop below, which sits half a pitch to the side because
      // odd rows are shifted. The last row has nothing to link to.
      if (row < rows - 1) {
        canvas.moveTo(x, y + radius);
        canvas.lineTo(column * pitch + shiftOf(row + 1), y + pitch - radius);
      }
      canvas.stroke();
    }
  }
}

/** Cables from top to bottom that cross their neighbours in turn. */
export function paintCableKnit(sheet: PatternSheet, strength: number): void {
  const { canvas, width, height, seed, random } = sheet;
  const last = random.nextInt(4) + 2;
  const segment = height / (2 + 2 * random.nextDouble());
  // Cables are numbered from 0 to `last`, and one pitch stays free at either side: with `last` 2,
  // three cables stand at 1/4, 1/2 and 3/4 of the width.
  const pitch = width / (last + 2);
  const overlap = 0.35 * segment;

  canvas.lineCap = "round";
  canvas.lineJoin = "round";
  for (let cable = 0; cable <= last; cable++) {
    const own = new SeededRandom(remainder(7000 * seed + 200 * cable, 10000));
    const thickness = 0.6 * pitch * (0.8 + 0.4 * own.nextDouble());
    const opacity = strength * (0.6 + 0.4 * own.nextDouble());
    const x = pitch * (cable + 1);
    canvas.beginPath();
    canvas.moveTo(x, 0);
    for (let index = 0, y = 0; y < height; index++) {
      const end = (index + 1) * segment;
      const isOdd = index % 2 === 1;
      // Even crossings swing to the left and odd ones to the right, so the outermost cable on that
      // side has no neighbour and runs straight. The piece that reaches the bottom is straight as
      // well, and setting `y` to the height ends the loop.
      if (end >= height || cable === (isOdd ? last : 0)) {
        y = Math.min(end, height);
        canvas.lineTo(x, y);
        continue;
      }
      // The cable reaches its neighbour's line at `end` and is back on its own at `end + overlap`,
      // so each further piece starts from `x` again.
      const other = isOdd ? x + pitch : x - pitch;
      const bend = (other - x) / 4;
      const before = [x + bend, end - 0.75 * overlap, other - bend, end - 0.25 * overlap] as const;
      const after = [other - bend, end + 0.25 * overlap, x + bend, end + 0.75 * overlap] as const;
      if (y < end - overlap) canvas.lineTo(x, end - overlap);
      canvas.bezierCurveTo(...before, other, end);
      canvas.bezierCurveTo(...after, x, end + overlap);
      y = end + overlap;
    }
    // Strokes the same path three times, ever narrower; the layers add up, which makes the middle
    // of the cable denser than its edges.
    for (const [share, shade] of [
      [1, 1],
      [0.7, 0.8],
      [0.4, 0.6],
    ] as const) {
      canvas.lineWidth = thickness * share;
      canvas.globalAlpha = opacity * shade;
      canvas.stroke();
    }
  }
}

/** Pairs of short strokes along slanting rows, like knitted cloth; some rows in a row share a strength. */
export function paintDiagonalKnit({ canvas, width, height, seed }: PatternSheet, strength: number): void {
  const size = 0.12 * Math.min(width, height);
  const margin = 2 * size;
  // Rows and columns are counted from the middle of the sheet, half to each side. On 100 by 100
  // the size is 12 and the margin 24, so 148 / 15.6 rounds up to 10 and rows run from -5 to 4.
  const halfRows = Math.trunc(Math.ceil((height + 2 * margin) / (1.3 * size)) / 2);
  const halfColumns = Math.trunc(Math.ceil((width + 2 * margin) / (1.5 * size)) / 2);
  const start = remainder(9000 * seed, 10000);
  const band = new SeededRandom(start).nextInt(4) + 3;

  canvas.lineCap = "round";
  for (let row = -halfRows; row < halfRows; row++) {
    // Adding `halfRows` makes the count start at 0, so with a band of 3 the first three rows share
    // one seed, and with it opacity and width.
    const own = new SeededRandom(remainder(start + 100 * Math.trunc((row + halfRows) / band), 10000));
    canvas.globalAlpha = strength * (0.4 + 0.6 * own.nextDouble());
    canvas.lineWidth = 2.5 + 2 * own.nextDouble();
    // Dividing by √2 spreads a step evenly over x and y, which turns the grid by 45 degrees and
    // keeps its distances.
    const across = (row * 1.3 * size) / Math.SQRT2;
    canvas.beginPath();
    for (let column = -halfColumns; column < halfColumns; column++) {
      const along = (column * 1.5 * size) / Math.SQRT2;
      const x = width / 2 + along - across;
      const y = height / 2 + along + across;
      if (x < -margin || x > width + margin || y < -margin || y > height + margin) continue;
      for (const side of [-0.25 * size, 0.25 * size]) {
        canvas.moveTo(x + side, y - 0.35 * size);
        canvas.lineTo(x, y + 0.35 * size);
      }
    }
    canvas.stroke();
  }
}
