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
