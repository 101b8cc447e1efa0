/** For the `ref` of a row that scrolls sideways: the arrow keys reach what doesn't fit. Not every browser sees to that. */
export function scrollByKeyboard(row: HTMLElement | null) {
  if (!row) return;
  const sizes = new ResizeObserver(() => {
    if (row.scrollWidth > row.clientWidth) row.tabIndex = 0;
    else row.removeAttribute("tabindex");
  });
  // Its figures may come later than the row.
  for (const part of [row, ...row.children]) sizes.observe(part);
  return () => sizes.disconnect();
}
