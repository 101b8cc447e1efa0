// biome-ignore lint/suspicious/noExplicitAny: a stored map holds any JSON value
export type JsonMap = Record<string, any>;

export function isJsonMap(value: unknown): value is JsonMap {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

/**
 * Readers for the fields of a stored map. An absent or null field takes the default; a value of another type
 * fails the whole read, except for real numbers, which fall back to their default.
 */
function typed<T>(
  map: JsonMap,
  key: string,
  isRight: (value: unknown) => value is T,
  kind: string,
  orElse: T,
): T {
  const value: unknown = map[key];
  if (value === undefined || value === null) return orElse;
  if (!isRight(value)) throw new TypeError(`"${key}" is not ${kind}`);
  return value;
}

const isText = (value: unknown): value is string => typeof value === "string";
const isWhole = (value: unknown): value is number => Number.isInteger(value);
const isTruth = (value: unknown): value is boolean => typeof value === "boolean";
const isList = (value: unknown): value is unknown[] => Array.isArray(value);

export function readText(map: JsonMap, key: string, orElse = ""): string {
  return typed(map, key, isText, "text", orElse);
}

export function readTextOrNull(map: JsonMap, key: string): string | null {
  return map[key] === undefined || map[key] === null ? null : readText(map, key);
}

/** A text that must be there: without it the whole read fails. */
export function readRequiredText(map: JsonMap, key: string): string {
  const value: unknown = map[key];
  if (!isText(value)) throw new TypeError(`"${key}" is not text`);
  return value;
}

export function readInteger(map: JsonMap, key: string, orElse = 0): number {
  return typed(map, key, isWhole, "an integer", orElse);
}

export function readIntegerOrNull(map: JsonMap, key: string): number | null {
  return map[key] === undefined || map[key] === null ? null : readInteger(map, key);
}

export function readReal(map: JsonMap, key: string, orElse = 0): number {
  return typeof map[key] === "number" && Number.isFinite(map[key]) ? map[key] : orElse;
}

export function readTruth(map: JsonMap, key: string, orElse = false): boolean {
  return typed(map, key, isTruth, "a truth value", orElse);
}

export function readTexts(map: JsonMap, key: string, orElse: readonly string[] = []): string[] {
  const list = typed<unknown[]>(map, key, isList, "a list", [...orElse]);
  if (!list.every(isText)) throw new TypeError(`"${key}" holds something else than texts`);
  return [...list];
}

export function readIntegers(map: JsonMap, key: string): number[] {
  const list = typed<unknown[]>(map, key, isList, "a list", []);
  if (!list.every(isWhole)) throw new TypeError(`"${key}" holds something else than integers`);
  return [...list];
}

/** A map within the map; an empty one when there is none. */
export function readMap(map: JsonMap, key: string): JsonMap {
  return typed(map, key, isJsonMap, "a map", {});
}

export function readRecords<T>(map: JsonMap, key: string, read: (element: JsonMap) => T): T[] {
  const list = typed<unknown[]>(map, key, isList, "a list", []);
  return list.map((element) => {
    if (!isJsonMap(element)) throw new TypeError(`"${key}" holds something else than maps`);
    return read(element);
  });
}
