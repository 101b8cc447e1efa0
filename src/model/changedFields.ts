import { isSameValue } from "./isSameValue";
import { isJsonMap, type JsonMap } from "./JsonMap";

/**
 * What is different in a later map, each field by its path: "settings.note_font.size". Lists are whole values. A field that
 * is missing later is left out: a newer version of the app may know it.
 */
export function changedFields(before: JsonMap, after: JsonMap): JsonMap {
  const changed: JsonMap = {};
  const collect = (prefix: string, old: JsonMap, now: JsonMap) => {
    for (const [key, value] of Object.entries(now)) {
      const known = old[key];
      if (isSameValue(known, value)) continue;
      if (isJsonMap(known) && isJsonMap(value) && Object.keys(value).every(isPlainKey))
        collect(`${prefix}${key}.`, known, value);
      else changed[prefix + key] = value;
    }
  };
  collect("", before, after);
  return changed;
}

const isPlainKey = (key: string) => !key.includes(".");

/** The map with those fields in it. */
export function withFields(map: JsonMap, fields: JsonMap): JsonMap {
  const changed = structuredClone(map);
  for (const [path, value] of Object.entries(fields)) {
    const keys = path.split(".");
    const last = keys.pop()!;
    let owner = changed;
    for (const key of keys) {
      if (!isJsonMap(owner[key])) owner[key] = {};
      owner = owner[key];
    }
    owner[last] = value;
  }
  return changed;
}
