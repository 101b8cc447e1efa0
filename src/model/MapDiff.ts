import { isSameValue } from "./isSameValue";
import { isJsonMap, type JsonMap } from "./JsonMap";

/**
 * What changed between two maps, field by field. A field inside nested maps goes by its path: "rating.star". Lists are
 * whole values, and one whose order alone changed counts as unchanged.
 */
export interface MapDiff {
  added: JsonMap;
  deleted: JsonMap;
  modified: Record<string, { old: unknown; new: unknown }>;
}

export function computeMapDiff(before: JsonMap, after: JsonMap): MapDiff {
  const diff: MapDiff = { added: {}, deleted: {}, modified: {} };
  collectChanges(diff, "", before, after);
  return diff;
}

function collectChanges(diff: MapDiff, prefix: string, before: JsonMap, after: JsonMap): void {
  for (const key of new Set([...Object.keys(before), ...Object.keys(after)])) {
    const path = prefix + key;
    const old = before[key];
    const now = after[key];
    if (!Object.hasOwn(after, key)) diff.deleted[path] = old;
    else if (!Object.hasOwn(before, key)) diff.added[path] = now;
    else if (isJsonMap(old) && isJsonMap(now)) collectChanges(diff, `${path}.`, old, now);
    else if (!isSameValue(old, now) && orderlessText(old) !== orderlessText(now))
      diff.modified[path] = { old, new: now };
  }
}

/** The same text for values that differ only in the order of lists and keys. */
function orderlessText(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(orderlessText).sort()}]`;
  if (!isJsonMap(value)) return JSON.stringify(value ?? null);
  const fields = Object.keys(value).map((key) => `${JSON.stringify(key)}:${orderlessText(value[key])}`);
  return `{${fields.sort()}}`;
}

/** The stored map with the changes of a diff, which comes from another device and is checked here. */
export function applyMapDiff(stored: JsonMap, diff: JsonMap): JsonMap {
  const { added, deleted, modified } = diff;
  if (![added, deleted, modified].every(isJsonMap))
    throw new TypeError("The change is not a difference of maps");

  const map = { ...stored };
  for (const path in added) {
    const { owner, key } = ownerOfField(map, path);
    owner[key] = added[path];
  }
  for (const path in deleted) {
    const { owner, key } = ownerOfField(map, path);
    delete owner[key];
  }
  for (const path in modified) {
    const { owner, key } = ownerOfField(map, path);
    owner[key] = modified[path].new;
  }
  return map;
}

/** The nested map that holds the field of a path. The maps on the way are copied, and made where they are missing. */
function ownerOfField(map: JsonMap, path: string): { owner: JsonMap; key: string } {
  const keys = path.split(".");
  if (keys.includes("__proto__")) throw new TypeError("The change names a field that no record has");
  const key = keys.pop()!;
  let owner = map;
  for (const outer of keys) {
    const inner = Object.hasOwn(owner, outer) && isJsonMap(owner[outer]) ? { ...owner[outer] } : {};
    owner[outer] = inner;
    owner = inner;
  }
  return { owner, key };
}
