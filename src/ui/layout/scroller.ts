/** What scrolls an element. */
export function scrollerOf(element: Element): Element {
  for (let parent = element.parentElement; parent; parent = parent.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(parent).overflowY)) return parent;
  }
  return document.documentElement;
}

/** How far an element has gone out of sight at the top of what scrolls it. */
export function scrolledBy(element: Element, scroller: Element): number {
  const edge = scroller === document.documentElement ? 0 : scroller.getBoundingClientRect().top;
  return edge - element.getBoundingClientRect().top;
}
