import { createHash } from "node:crypto";
import { readFile } from "node:fs/promises";
import { join } from "node:path";
import { Hono } from "hono";

/**
 * Newer scripts for the book stores than those that came with the app, from a folder of whoever runs the server. The app
 * runs only what is signed: see `scripts/signParsers.ts`.
 */
export function serveParserScripts(folder: string): Hono {
  return new Hono().get("/api/js_parsers/:name{[a-z0-9_]+}", async (c) => {
    const path = join(folder, `${c.req.param("name")}.js`);
    try {
      const [script, signature] = await Promise.all([readFile(path), readFile(`${path}.sig`, "utf8")]);
      const checksum = createHash("md5").update(script).digest("base64");
      const headers = { Checksum: checksum, "Cache-Control": "no-cache" };
      if (c.req.header("If-None-Match") === checksum) return c.body(null, 304, headers);
      return c.body(script, 200, {
        ...headers,
        "Content-Type": "application/octet-stream",
        Signature: signature.trim(),
      });
    } catch {
      return c.text("There is no newer script.", 404, { "Cache-Control": "no-store" });
    }
  });
}
