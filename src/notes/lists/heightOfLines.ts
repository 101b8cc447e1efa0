/** How high the first lines of a shown note are; nothing when it has no more than these. */
export function heightOfLines(text: HTMLElement, lines: number): number | undefined {
  const top = text.getBoundingClientRect().top;
  let left = lines;
  for (const paragraph of text.querySelectorAll<HTMLElement>(":is(p, li, h1, h2, h3)")) {
    const box = paragraph.getBoundingClientRect();
    if (left === 0) return box.top - top;
    const { lineHeight, paddingTop, paddingBottom } = getComputedStyle(paragraph);
    const height = Number.parseFloat(lineHeight);
    const before = Number.parseFloat(paddingTop);
    const count = Math.round((box.height - before - Number.parseFloat(paddingBottom)) / height);
    if (count > left) return box.top - top + before + left * height;
    left -= count;
  }
  return undefined;
}
