import { isSameValue } from "@/model/isSameValue";

/** What is in each of the lists, in the order of the first. */
export function sharedElements(lists: readonly (readonly string[])[]): string[] {
  const [first = [], ...others] = lists;
  return first.filter((element) => others.every((list) => list.includes(element)));
}

/**
 * Does to a list what the reader did to a part of it, or to what it held a while ago: what he added is added, what he took
 * away is taken away, and the rest stays as it is.
 */
export function withSharedChange(
  list: readonly string[],
  before: readonly string[],
  after: readonly string[],
): string[] {
  // Then the order is his, too.
  if (isSameValue(list, before)) return [...after];
  const kept = list.filter((element) => after.includes(element) || !before.includes(element));
  const added = after.filter((element) => !before.includes(element) && !list.includes(element));
  return [...kept, ...added];
}
