import type { JsonMap } from "./JsonMap";

/** The map keys of a record in the order in which they are written, each with the field that it holds. */
export type MapFields<R> = Readonly<Record<string, keyof R>>;

/** What a record's constructor takes by name: its values, not its methods. */
export type FieldsOf<R> = {
  // biome-ignore lint/complexity/noBannedTypes: every method is meant
  [K in keyof R as R[K] extends Function ? never : K]?: R[K];
};

export function writeFields<R>(record: R, fields: MapFields<R>): JsonMap {
  const map: JsonMap = {};
  for (const key in fields) map[key] = record[fields[key]!];
  return map;
}

export function fieldByKey<R>(record: R, fields: MapFields<R>, key: string): unknown {
  return Object.hasOwn(fields, key) ? record[fields[key]!] : undefined;
}
