/**
 * Runs the work for each item, some of them side by side. After a failure no more begin, and those under way are waited
 * for: what they hold can't be removed before.
 */
export async function forEachAtOnce<T>(
  items: Iterable<T>,
  most: number,
  work: (item: T) => Promise<unknown>,
): Promise<void> {
  const waiting = [...items];
  let next = 0;
  const failures: unknown[] = [];
  const runOn = async () => {
    while (next < waiting.length && failures.length === 0) {
      await work(waiting[next++]!).catch((error) => failures.push(error));
    }
  };
  await Promise.all(Array.from({ length: most }, runOn));
  if (failures.length > 0) throw failures[0];
}
