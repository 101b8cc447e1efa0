type Point = [x: number, y: number];

const leftTop: Point = [-1, -1];
const rightTop: Point = [1, -1];
const rightBottom: Point = [1, 1];
const leftBottom: Point = [-1, 1];

/** Corners of what stands in for a letter, around its middle; without corners it is a circle. */
const SHAPES: Point[][] = [
  [leftTop, rightTop, rightBottom, leftBottom],
  [],
  [[0, -1], leftBottom, rightBottom],
  [rightTop, leftTop, rightBottom],
  [rightBottom, leftBottom, rightTop],
  [leftBottom, rightBottom, leftTop],
  [leftTop, rightTop, leftBottom],
  [
    [0, -1],
    [1, 0],
    [0, 1],
    [-1, 0],
  ],
];

/** One of the shapes, as the path of a drawing, over four fifths of a letter's box. */
export function randomShapePath({ x, y, width, height }: DOMRect): string {
  const corners = SHAPES[Math.floor(Math.random() * SHAPES.length)]!;
  const middle = { x: x + width / 2, y: y + height / 2 };
  const reach = { x: 0.4 * width, y: 0.4 * height };
  if (corners.length > 0) {
    return `M${corners.map((corner) => `${middle.x + corner[0] * reach.x} ${middle.y + corner[1] * reach.y}`).join("L")}Z`;
  }
  const radius = Math.min(reach.x, reach.y);
  return `M${middle.x - radius} ${middle.y}a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0Z`;
}
