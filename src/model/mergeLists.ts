import { isSameValue } from "./isSameValue";
import { isJsonMap, type JsonMap } from "./JsonMap";
import { matchItems } from "./matchItems";

/** The same text for values that differ only in the order of lists and keys. */
export function orderlessText(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(orderlessText).sort()}]`;
  if (!isJsonMap(value)) return JSON.stringify(value ?? null);
  const fields = Object.keys(value).map((key) => `${JSON.stringify(key)}:${orderlessText(value[key])}`);
  return `{${fields.sort()}}`;
}

export function holdsTheSame(a: unknown, b: unknown): boolean {
  return isSameValue(a, b) || orderlessText(a) === orderlessText(b);
}

/**
 * Brings a change of a list into one that was changed elsewhere, too: what went goes, what came comes, and what stayed
 * takes its changed fields. Records are told apart by the time when they were made, else by their start.
 */
export function mergeLists(
  stored: readonly unknown[],
  old: readonly unknown[],
  next: readonly unknown[],
): unknown[] {
  const areRecords = [...stored, ...old, ...next].every(isJsonMap);
  return areRecords
    ? mergeRecords(stored as JsonMap[], old as JsonMap[], next as JsonMap[])
    : mergeValues(stored, old, next);
}

function mergeValues(
  stored: readonly unknown[],
  old: readonly unknown[],
  next: readonly unknown[],
): unknown[] {
  const kept = stored.filter((value) => !old.includes(value) || next.includes(value));
  const merged = new Set([...kept, ...next.filter((value) => !old.includes(value))]);
  const inOrder = next.filter((value) => merged.delete(value));
  return [...inOrder, ...[...merged].sort()];
}

function mergeRecords(
  stored: readonly JsonMap[],
  old: readonly JsonMap[],
  next: readonly JsonMap[],
): JsonMap[] {
  const before = matchItems(next, old, timesOf);
  const stayed = new Set(before.values());
  const gone = matchItems(
    old.filter((item) => !stayed.has(item)),
    stored,
    timesOf,
  );
  const left = stored.filter((item) => ![...gone.values()].includes(item));
  const places = matchItems(next, left, timesOf);
  const taken = new Set(places.values());
  const merged = left.filter((item) => !taken.has(item));
  for (const item of next) {
    const earlier = before.get(item);
    const place = places.get(item);
    if (place) merged.push(mergeFields(place, earlier ?? {}, item));
    // One that was there before and is gone here was deleted by somebody else.
    else if (!earlier) merged.push(item);
  }
  return merged.sort((a, b) => startOf(a) - startOf(b) || a.created_at - b.created_at);
}

function mergeFields(stored: JsonMap, old: JsonMap, next: JsonMap): JsonMap {
  const merged = { ...stored };
  for (const key of Object.keys(next)) {
    if (holdsTheSame(old[key], next[key])) continue;
    const [here, before, after] = [stored[key], old[key] ?? [], next[key]];
    const areLists = [here, before, after].every(Array.isArray);
    merged[key] = areLists ? mergeLists(here, before, after) : after;
  }
  return merged;
}

const startOf = (item: JsonMap): number => item.start ?? 0;
const timesOf = (item: JsonMap) => [item.created_at ?? 0, startOf(item)];
