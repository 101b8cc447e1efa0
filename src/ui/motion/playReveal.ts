const SHORTEST = 420;
const SPREAD = 180;

/**
 * Lets each of some places change at random, between 5 and 100 times, and then settle: the last place first, the
 * first one at the end. Returns what stops it.
 */
export function playReveal(
  count: number,
  change: (place: number) => void,
  settle: (place: number) => void,
): () => void {
  const start = performance.now();
  const places = Array.from({ length: count }, (_, index) => {
    const span = SHORTEST + (SPREAD * (count - 1 - index)) / Math.max(count - 1, 1);
    return { index, span, pause: span / (5 + Math.floor(Math.random() * 96)), changes: 0 };
  });

  function step(now: number): void {
    const time = now - start;
    for (const place of places) {
      if (place.span === 0) continue;
      const changes = Math.floor(time / place.pause);
      if (time >= place.span) {
        place.span = 0;
        settle(place.index);
      } else if (changes !== place.changes) {
        place.changes = changes;
        change(place.index);
      }
    }
    if (places.some((place) => place.span > 0)) frame = requestAnimationFrame(step);
  }
  let frame = requestAnimationFrame(step);
  return () => cancelAnimationFrame(frame);
}
