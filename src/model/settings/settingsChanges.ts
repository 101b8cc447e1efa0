import { isJsonMap, type JsonMap } from "../JsonMap";
import { computeMapDiff } from "../MapDiff";
import type { SettingsModel } from "./SettingsModel";

/** The paths of the settings that differ between two stored maps: "streak_type", "note_font.size". */
export function changedSettingKeys(before: JsonMap, after: JsonMap): string[] {
  const { added, modified, deleted } = computeMapDiff(before, after);
  return [added, modified, deleted].flatMap(Object.keys);
}

function valueAt(map: JsonMap, path: string): unknown {
  let value: unknown = map;
  for (const key of path.split(".")) {
    if (value === undefined) return undefined;
    if (!isJsonMap(value)) throw new TypeError(`"${path}" leads through something else than a map`);
    value = Object.hasOwn(value, key) ? value[key] : undefined;
  }
  return value;
}

/** The values under the paths, flat; what is missing or null is left out. */
export function subMapByKeys(map: JsonMap, paths: readonly string[]): JsonMap {
  const values = paths.map((path) => [path, valueAt(map, path)] as const);
  return Object.fromEntries(values.filter(([, value]) => value !== undefined && value !== null));
}

/** The changed values for the reader's other devices. */
export function settingsUpdateMap(settings: SettingsModel, paths: readonly string[]): JsonMap {
  return subMapByKeys(settings.toJson(), [...paths, "updated_at"]);
}

/** A changed value as a field of the user's document in the cloud. */
export function settingsFieldPath(path: string, value: unknown): [string, unknown] {
  return [`settings.${path}`, value];
}
