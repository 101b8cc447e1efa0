/** As many records as are read without a long frame, also on a slow phone: the largest page of a list. */
export const MOST_AT_ONCE = 200;

/** A book takes as long as it has sessions, so the time decides, and not the number. */
const SLICE_MS = 8;

/** Maps a list, and lets the screen draw in between when that takes long. */
export async function mapInSlices<A, B>(
  list: readonly A[],
  convert: (one: A) => B | Promise<B>,
): Promise<B[]> {
  const results: B[] = [];
  let start = performance.now();
  for (const one of list) {
    if (performance.now() - start > SLICE_MS) {
      await letOthersRun();
      start = performance.now();
    }
    results.push(await convert(one));
  }
  return results;
}

/** A message comes at once; browsers hold back timers that follow each other. */
function letOthersRun(): Promise<void> {
  const { port1, port2 } = new MessageChannel();
  return new Promise((goOn) => {
    port1.onmessage = () => {
      port1.close();
      goOn();
    };
    port2.postMessage(null);
  });
}
