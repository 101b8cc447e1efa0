/**
 * Whether two values hold the same: numbers and texts by value, lists element by element, maps and records field by
 * field, records only with those of their own class. With `anyOrder` the order of lists does not count.
 */
export function isSameValue(a: unknown, b: unknown, { anyOrder = false } = {}): boolean {
  if (a === b) return true;
  if (typeof a !== "object" || typeof b !== "object" || a === null || b === null) return false;
  if (Object.getPrototypeOf(a) !== Object.getPrototypeOf(b)) return false;
  if (a instanceof Date) return a.getTime() === (b as Date).getTime();
  if (Array.isArray(a)) return isSameList(a, b as unknown[], anyOrder);
  if (a instanceof Set || a instanceof Map) return false; // their elements are no fields

  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length &&
    keys.every(
      (key) =>
        Object.hasOwn(b, key) &&
        isSameValue(a[key as keyof typeof a], b[key as keyof typeof b], { anyOrder }),
    )
  );
}

function isSameList(a: unknown[], b: unknown[], anyOrder: boolean): boolean {
  if (a.length !== b.length) return false;
  const firstDifference = a.findIndex((element, index) => !isSameValue(element, b[index], { anyOrder }));
  if (firstDifference < 0) return true;
  if (!anyOrder) return false;

  const left = b.slice(firstDifference);
  return a.slice(firstDifference).every((element) => {
    const match = left.findIndex((other) => isSameValue(element, other, { anyOrder }));
    if (match >= 0) left.splice(match, 1);
    return match >= 0;
  });
}
