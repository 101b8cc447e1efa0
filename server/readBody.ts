import type { Context } from "hono";
import { Refusal } from "./Refusal.ts";

export type JsonMap = Record<string, unknown>;

/** What was sent, which has to be a JSON object. */
export async function readMap(c: Context): Promise<JsonMap> {
  const value = parse(await c.req.text());
  if (typeof value !== "object" || value === null || Array.isArray(value))
    throw new Refusal(400, "not-a-map");
  return value as JsonMap;
}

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
