import { existsSync, readdirSync, readFileSync } from "node:fs";
import { join, relative, sep } from "node:path";
import { Hono } from "hono";
import { getMimeType } from "hono/utils/mime";
import { fingerprint } from "./fingerprint.ts";

interface AppFile {
  content: Buffer<ArrayBuffer>;
  /** The forms that the build compressed, best first. */
  packed: { encoding: string; content: Buffer<ArrayBuffer> }[];
  headers: Record<string, string>;
}

const packedForms = [
  { encoding: "br", ending: ".br" },
  { encoding: "gzip", ending: ".gz" },
];

/** Serves the built app out of memory: one build as a whole, and nothing that is not part of it. */
export function serveAppFiles(folder: string): Hono {
  const files = readAppFiles(folder);
  return new Hono().get("*", (c) => {
    const file = files.get(c.req.path === "/" ? "/index.html" : c.req.path);
    if (!file) return c.notFound();

    if (c.req.header("If-None-Match")?.includes(file.headers.ETag!)) return c.body(null, 304, file.headers);

    const accepted = c.req.header("Accept-Encoding") ?? "";
    const packed = file.packed.find((form) => accepted.includes(form.encoding));
    if (!packed) return c.body(file.content, 200, file.headers);
    return c.body(packed.content, 200, {
      ...file.headers,
      "Content-Encoding": packed.encoding,
    });
  });
}

function readAppFiles(folder: string): Map<string, AppFile> {
  if (!existsSync(folder)) throw new Error(`No app in ${folder}: run "npm run build" first.`);

  const files = new Map<string, AppFile>();
  for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
    const path = join(entry.parentPath, entry.name);
    if (!entry.isFile() || packedForms.some((form) => path.endsWith(form.ending))) continue;
    const address = `/${relative(folder, path).split(sep).join("/")}`;
    files.set(address, readAppFile(path, address));
  }
  return files;
}

function readAppFile(path: string, address: string): AppFile {
  const content = readFileSync(path);
  const packed = packedForms
    .filter((form) => existsSync(path + form.ending))
    .map((form) => ({ encoding: form.encoding, content: readFileSync(path + form.ending) }));
  return {
    content,
    packed,
    headers: {
      "Content-Type": getMimeType(path) ?? "application/octet-stream",
      // The build puts a hash of the content into the names below /assets/ and nowhere else.
      "Cache-Control": address.startsWith("/assets/") ? "public, max-age=31536000, immutable" : "no-cache",
      ETag: `"${fingerprint(content)}"`,
      Vary: "Accept-Encoding",
    },
  };
}
