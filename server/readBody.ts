import type { Context } from "hono";
import { Refusal } from "./Refusal.ts";

export type JsonMap = Record<string, unknown>;

/** The readers' devices hold what is nested deeper for broken, and not every engine can write it again. */
const MOST_LEVELS = 1000;

/** What was sent, which has to be a JSON object. */
export async function readMap(c: Context): Promise<JsonMap> {
  const value = parse(await c.req.text());
  if (typeof value !== "object" || value === null || Array.isArray(value))
    throw new Refusal(400, "not-a-map");
  refuseDeep(value);
  return value as JsonMap;
}

export function refuseDeep(value: object): void {
  let level = [value];
  for (let count = 1; level.length > 0; count++) {
    if (count > MOST_LEVELS) throw new Refusal(400, "too-deep");
    level = level.flatMap((part) => Object.values(part).filter(isNested));
  }
}

const isNested = (value: unknown): value is object => typeof value === "object" && value !== null;

/** What a page's form or the app sent. */
export const readForm = async (c: Context): Promise<Partial<Record<string, string>>> =>
  Object.fromEntries(new URLSearchParams(await c.req.text()));

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
