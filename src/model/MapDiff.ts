import { isJsonMap, type JsonMap } from "./JsonMap";
import { holdsTheSame, mergeLists } from "./mergeLists";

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
    else if (!holdsTheSame(old, now)) diff.modified[path] = { old, new: now };
  }
}

/**
 * The stored map with the changes of a diff, which comes from another device and is checked here. A list that was changed
 * here as well is merged; `onMerge` learns its path.
 */
export function applyMapDiff(stored: JsonMap, diff: JsonMap, onMerge?: (path: string) => void): JsonMap {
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
    const change: { old: unknown; new: unknown } = modified[path];
    const present = owner[key];
    const isMerged =
      [present, change.old, change.new].every(Array.isArray) &&
      !holdsTheSame(present, change.old) &&
      !holdsTheSame(present, change.new);
    // A mere order isn't sent, so the one here stays.
    if (holdsTheSame(present, change.new)) continue;
    owner[key] = isMerged
      ? mergeLists(present, change.old as unknown[], change.new as unknown[])
      : change.new;
    if (isMerged) onMerge?.(path);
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
