/** The element with the greatest value; of equal ones the later. */
export function greatestBy<T>(list: readonly T[], measure: (element: T) => number): T | null {
  let greatest: T | null = null;
  let greatestValue = Number.NEGATIVE_INFINITY;
  for (const element of list) {
    const value = measure(element);
    if (value < greatestValue) continue;
    greatest = element;
    greatestValue = value;
  }
  return greatest;
}

/** The element with the smallest value; of equal ones the later. */
export function smallestBy<T>(list: readonly T[], measure: (element: T) => number): T | null {
  return greatestBy(list, (element) => -measure(element));
}
