import { isJsonMap } from "./JsonMap";

/** A value of a map as logs and digests show it: {key: value, list: [1, 2], none: null}. */
export function plainText(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(plainText).join(", ")}]`;
  if (!isJsonMap(value)) return String(value ?? null);
  const entries = Object.entries(value).map(([key, element]) => `${key}: ${plainText(element)}`);
  return `{${entries.join(", ")}}`;
}
