interface Place {
  column: number;
  top: number;
  bottom: number;
}

/** Puts each item under the column that ends first, and under the first of them when several end there. */
export function placeInColumns(heights: number[], columns: number): { places: Place[]; height: number } {
  const ends: number[] = Array(columns).fill(0);
  const places = heights.map((height) => {
    const top = Math.min(...ends);
    const column = ends.indexOf(top);
    ends[column] = top + height;
    return { column, top, bottom: top + height };
  });
  return { places, height: Math.max(...ends) };
}

/** Which items lie in a part of the list, in their order. */
export function findPlacesBetween(places: readonly Place[], start: number, end: number): number[] {
  const found: number[] = [];
  for (const [index, { top, bottom }] of places.entries()) {
    // Each begins at the end of the shortest column, so none that follows begins higher.
    if (top >= end) break;
    if (bottom > start) found.push(index);
  }
  return found;
}
