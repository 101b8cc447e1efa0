import { readFile } from "node:fs/promises";
import { join } from "node:path";
import { Hono } from "hono";
import packageJson from "../package.json" with { type: "json" };
import { buildNumberOf } from "../src/platform/buildNumber.ts";
import type { ServerSettings } from "./settings.ts";
import { SetupError } from "./setup/SetupError.ts";

/**
 * What whoever runs the server sets for all apps at once, and where else readers may have an account. The file is read
 * anew each time, so a change holds without a restart.
 */
export function remoteSettings({ data, google, apple }: ServerSettings): Hono {
  const ways = { google: google !== undefined, apple: apple !== undefined };
  return new Hono().get("/", async (c) => c.json({ ...(await readRemoteSettings(data)), ...ways }));
}

/** Fails with a mistake in the file: an error keeps the apps with what they had. */
export async function readRemoteSettings(folder: string): Promise<Record<string, unknown>> {
  const path = join(folder, "settings.json");
  const text = await readFile(path, "utf8").catch(emptyIfMissing);
  const values = parse(text, path);
  if (typeof values !== "object" || values === null || Array.isArray(values))
    throw new SetupError(
      path,
      'It has to hold names and values. Write { "support_address": "help@example.org" }',
    );

  const { min_app_version: oldest = 0 } = values as Record<string, unknown>;
  const newest = buildNumberOf(packageJson.version);
  // Nobody could open the app any more: a newer one than this server's own can't be had.
  if (!Number.isInteger(oldest) || (oldest as number) > newest)
    throw new SetupError(
      path,
      `"min_app_version" can't be ${JSON.stringify(oldest)}. Write ${newest} or less`,
    );
  return values as Record<string, unknown>;
}

function parse(text: string, path: string): unknown {
  try {
    return JSON.parse(text);
  } catch (error) {
    const [, position = text.length] = /at position (\d+)/.exec((error as Error).message) ?? [];
    const line = text.slice(0, Number(position)).split("\n").length;
    const signs =
      "Between two settings stands a comma, after the last one none, and texts stand in double quotes";
    throw new SetupError(path, `Line ${line} can't be understood. ${signs}`);
  }
}

function emptyIfMissing(error: NodeJS.ErrnoException): string {
  if (error.code === "ENOENT") return "{}";
  throw error;
}
