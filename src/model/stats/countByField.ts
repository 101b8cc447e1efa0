import type { BookReadEntry } from "./bookEntries";

export interface ValueCount {
  value: string;
  count: number;
}

/** What a field holds for a reading: the reading's own value, or else that of its book. */
function valueOfEntry({ book, read }: BookReadEntry, field: string): unknown {
  return read.valueByKey(field) ?? book.value.valueByKey(field);
}

/** The values of an entry that count: each name of a list, and no empty text. */
export function countedValues(entry: BookReadEntry, field: string): string[] {
  const values = [valueOfEntry(entry, field)].flat();
  return values.filter((value) => (value ?? "") !== "").map(String);
}

/**
 * How many readings have each value, the most frequent first. Of the given values, those that no reading has follow
 * with 0.
 */
export function countByField(
  field: string,
  entries: readonly BookReadEntry[],
  allValues: readonly string[] = [],
): ValueCount[] {
  const counts = new Map<string, number>();
  for (const value of entries.flatMap((entry) => countedValues(entry, field))) {
    counts.set(value, (counts.get(value) ?? 0) + 1);
  }
  const met = Array.from(counts, ([value, count]) => ({ value, count })).sort((a, b) => b.count - a.count);
  const missing = allValues.filter((value) => !counts.has(value));
  return [...met, ...missing.map((value) => ({ value, count: 0 }))];
}
