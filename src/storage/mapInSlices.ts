/** As many records as are read without a long frame, also on a slow phone: the largest page of a list. */
export const MOST_AT_ONCE = 200;

/** Maps a list, and lets the screen draw in between when it is long. */
export async function mapInSlices<A, B>(list: readonly A[], convert: (one: A) => B): Promise<B[]> {
  const results: B[] = [];
  for (const [index, one] of list.entries()) {
    if (index > 0 && index % MOST_AT_ONCE === 0) await new Promise((goOn) => setTimeout(goOn));
    results.push(convert(one));
  }
  return results;
}
