/*
 * Paints the glyph that the seed chooses: once, large and in the middle, on a badge, otherwise
 * repeated over a grid of cells. `paintIconPattern` works out a `Place` for each glyph, and
 * `drawGlyph` turns it into canvas transforms. The fill colour must already be set, since only the
 * opacity is chosen here. In the grid each cell has its own generator, so its look does not depend
 * on cells drawn before it.
 */
import {
  faAlarmClock,
  faAnchor,
  faBook,
  faBookBookmark,
  faBookmark,
  faBookOpen,
  faBookOpenReader,
  faCommentDots,
  faComments,
  faCompactDisc,
  faFeather,
  faFileLines,
  faGlasses,
  faGraduationCap,
  faHeart,
  faHighlighter,
  faLandmark,
  faLayerGroup,
  faLeaf,
  faLightbulb,
  faMoon,
  faMugHot,
  faMusic,
  faNewspaper,
  faNoteSticky,
  faPager,
  faPencil,
  faPenNib,
  faPlane,
  faQuoteLeft,
  faScroll,
  faSnowflake,
  faStar,
  faSwatchbook,
  faVanShuttle,
  type IconDefinition,
} from "@fortawesome/free-solid-svg-icons";
import type { PatternSheet } from "./paintPattern";
import { entryOfSeed, remainder, SeededRandom } from "./SeededRandom";

/** Different glyphs side by side, about books and reading. */
const MIXED = [
  faBookOpen,
  faStar,
  faHeart,
  faLeaf,
  faMusic,
  faBookOpenReader,
  faSwatchbook,
  faLayerGroup,
  faBook,
  faBookmark,
  faPencil,
  faFeather,
  faNoteSticky,
  faQuoteLeft,
  faPager,
  faHighlighter,
  faCommentDots,
  faPenNib,
  faBookBookmark,
  faNewspaper,
  faFileLines,
  faScroll,
  faGlasses,
  faMugHot,
  faGraduationCap,
  faMoon,
  faLightbulb,
  faComments,
  faAlarmClock,
];

/**
 * The seed's remainder by the length chooses the entry, so adding, removing or moving one changes
 * the pictures of existing seeds. Seeds 17 and -1 both give "mixed".
 */
const KINDS: (IconDefinition | "mixed")[] = [
  faBookOpen,
  faStar,
  faHeart,
  faLeaf,
  faMusic,
  faSnowflake,
  faAlarmClock,
  faLandmark,
  faQuoteLeft,
  faBookmark,
  faCompactDisc,
  faPlane,
  faPager,
  faVanShuttle,
  faHighlighter,
  faCommentDots,
  faAnchor,
  "mixed",
];

interface Place {
  x: number;
  y: number;
  size: number;
  opacity: number;
  angle: number;
}

/**
 * `place.x` and `place.y` are the middle of the glyph, and `size` is its longer side. Canvas
 * transforms apply to the drawing in reverse order: the glyph is first centred on the origin in
 * its own units, then scaled, turned and moved into place.
 */
function drawGlyph(canvas: CanvasRenderingContext2D, glyph: IconDefinition, place: Place): void {
  const [width, height, , , paths] = glyph.icon;
  const scale = place.size / Math.max(width, height);
  canvas.save();
  canvas.globalAlpha = place.opacity;
  canvas.translate(place.x, place.y);
  canvas.rotate(place.angle);
  canvas.scale(scale, scale);
  canvas.translate(-width / 2, -height / 2);
  // An icon holds either one path or a list of them; `flat` makes both a list.
  for (const path of [paths].flat()) canvas.fill(new Path2D(path));
  canvas.restore();
}

/** Glyphs in loose rows, each turned and moved a little. */
export function paintIconPattern({ canvas, width, height, seed, random, isSmall }: PatternSheet): void {
  const kind = entryOfSeed(KINDS, seed);
  const side = Math.min(width, height);
  if (isSmall) {
    drawGlyph(canvas, kind === "mixed" ? faBookOpen : kind, {
      x: width / 2,
      y: height / 2,
      size: 0.6 * side,
      opacity: 0.6 + 0.4 * random.nextDouble(),
      angle: (random.nextDouble() - 0.5) * 0.3 * Math.PI,
    });
    return;
  }

  // On a sheet of 100 by 150 the base is 15 and a cell 27, so columns run from 0 to 4 and rows
  // from 0 to 6, past the edges.
  const base = 0.15 * side;
  const cell = 1.8 * base;
  for (let row = 0; row <= Math.ceil(height / cell); row++) {
    for (let column = 0; column <= Math.ceil(width / cell); column++) {
      const own = new SeededRandom(remainder(1000 * seed + 1000 * row + 100 * column, 100000));
      // The order of these draws is part of the picture: size, opacity, angle, then x and y. The
      // angle stays within 45 degrees either way, the shift within a tenth of a cell.
      const size = base * (0.7 + 0.6 * own.nextDouble());
      const opacity = 0.3 + 0.5 * own.nextDouble();
      const angle = ((own.nextDouble() - 0.5) * Math.PI) / 2;
      const x = (column + 0.5 + (own.nextDouble() - 0.5) * 0.2) * cell;
      const y = (row + 0.5 + (own.nextDouble() - 0.5) * 0.2) * cell;
      if (x > width + size || y > height + size) continue;
      // Neighbours beside each other are 11 entries apart and those below 7, so they differ; row
      // 1, column 2 gives 29, which wraps to the first of the 29 glyphs.
      const glyph = kind === "mixed" ? MIXED[(7 * row + 11 * column) % MIXED.length]! : kind;
      drawGlyph(canvas, glyph, { x, y, size, opacity, angle });
    }
  }
}
