import { playReveal } from "./playReveal";
import { randomShapePath } from "./revealShapes";

const SETTLE_TIME = 600;

/** The boxes of all letters, seen from the corner of the element. What belongs together, as an emoji, stays one. */
function letterBoxes(element: Element): DOMRect[] {
  const corner = element.getBoundingClientRect();
  const segmenter = new Intl.Segmenter(undefined, { granularity: "grapheme" });
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const range = document.createRange();
  const boxes: DOMRect[] = [];
  while (walker.nextNode()) {
    const text = walker.currentNode as Text;
    for (const { index, segment } of segmenter.segment(text.data)) {
      range.setStart(text, index);
      range.setEnd(text, index + segment.length);
      const { x, y, width, height } = range.getBoundingClientRect();
      boxes.push(new DOMRect(x - corner.x, y - corner.y, width, height));
    }
  }
  return boxes;
}

/**
 * Draws a shape over each letter, and uncovers the letters one by one. The text itself stays whole, so that the
 * letters of scripts that join them stay joined. Returns what stops it.
 */
export function revealText(words: HTMLElement, shapes: SVGSVGElement): () => void {
  const boxes = letterBoxes(words);
  const paths = boxes.map(() => document.createElementNS("http://www.w3.org/2000/svg", "path"));
  const uncovered: string[] = [];
  const cover = (index: number) => paths[index]!.setAttribute("d", randomShapePath(boxes[index]!));
  const finish = () => {
    words.style.clipPath = "";
    shapes.replaceChildren();
  };

  shapes.replaceChildren(...paths);
  words.style.clipPath = "inset(50%)";
  for (const index of boxes.keys()) cover(index);
  const stop = playReveal(boxes.length, cover, (index) => {
    const { x, y, width, height } = boxes[index]!;
    uncovered.push(`M${x} ${y}h${width}v${height}h${-width}Z`);
    words.style.clipPath = uncovered.length < boxes.length ? `path("${uncovered.join("")}")` : "";
    const fading = paths[index]!.animate(
      { opacity: [0.4, 0] },
      { duration: SETTLE_TIME, easing: "ease-out", fill: "forwards" },
    );
    if (uncovered.length === boxes.length) fading.onfinish = finish;
  });
  return () => {
    stop();
    finish();
  };
}
