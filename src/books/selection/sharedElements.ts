/** What is in each of the lists, in the order of the first. */
export function sharedElements(lists: readonly (readonly string[])[]): string[] {
  const [first = [], ...others] = lists;
  return first.filter((element) => others.every((list) => list.includes(element)));
}

/**
 * Does to one of the lists what the reader did to the elements that they share: what he added is added, what he took
 * away is taken away, and the rest stays as it is.
 */
export function withSharedChange(
  list: readonly string[],
  before: readonly string[],
  after: readonly string[],
): string[] {
  const kept = list.filter((element) => after.includes(element) || !before.includes(element));
  const added = after.filter((element) => !before.includes(element) && !list.includes(element));
  return [...kept, ...added];
}
