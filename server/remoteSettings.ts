import { readFile } from "node:fs/promises";
import { join } from "node:path";
import { Hono } from "hono";

/** What whoever runs the server sets for all apps at once. The file is read anew each time, so a change holds without a restart. */
export function remoteSettings(folder: string): Hono {
  return new Hono().get("/", async (c) => {
    const values = JSON.parse(await readFile(join(folder, "settings.json"), "utf8").catch(emptyIfMissing));
    // An error keeps the apps with what they had.
    if (typeof values !== "object" || values === null || Array.isArray(values))
      throw new TypeError("settings.json has to hold an object");
    return c.json(values);
  });
}

function emptyIfMissing(error: NodeJS.ErrnoException): string {
  if (error.code === "ENOENT") return "{}";
  throw error;
}
