/** Whether two lists hold the same, in whatever order. */
export function listsHaveSameElements<T>(a: readonly T[], b: readonly T[]): boolean {
  return a.length === b.length && a.every((element) => b.includes(element));
}
