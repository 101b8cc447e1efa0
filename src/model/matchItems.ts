/**
 * Finds each item of a list in the list as it is later, or on another device. Items have no keys, but times that tell
 * them apart, the surest one first: two items are the same when one of these agrees. 0 stands for an unknown time.
 */
export function matchItems<T>(
  before: readonly T[],
  after: readonly T[],
  timesOf: (item: T) => readonly number[],
): Map<T, T> {
  const matches = new Map<T, T>();
  const free = new Set(after);
  const match = (isSame: (times: readonly number[], others: readonly number[]) => boolean) => {
    for (const item of before) {
      const same = matches.has(item)
        ? undefined
        : [...free].find((each) => isSame(timesOf(item), timesOf(each)));
      if (!same) continue;
      matches.set(item, same);
      free.delete(same);
    }
  };
  // Items that were made in one go share the time of that.
  match((times, others) => times.every((time, index) => time === others[index]));
  const kinds = before[0] ? timesOf(before[0]).length : 0;
  for (let kind = 0; kind < kinds; kind++) {
    match((times, others) => times[kind]! > 0 && times[kind] === others[kind]);
  }
  return matches;
}
