/** Copies with one entry changed, for lists that a state holds. A place outside the list changes nothing. */

function isIndexInRange(list: readonly unknown[], index: number): boolean {
  return index >= 0 && index < list.length;
}

export function listWithoutIndex<T>(list: readonly T[], index: number): readonly T[] {
  return isIndexInRange(list, index) ? list.toSpliced(index, 1) : list;
}

export function listWithReplacedIndex<T>(list: readonly T[], index: number, entry: T): readonly T[] {
  return isIndexInRange(list, index) ? list.with(index, entry) : list;
}
