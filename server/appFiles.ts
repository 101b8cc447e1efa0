import { createHash } from "node:crypto";
import { existsSync, readdirSync, readFileSync } from "node:fs";
import { join, relative, sep } from "node:path";
import { gzipSync } from "node:zlib";
import { Hono } from "hono";
import { getMimeType } from "hono/utils/mime";

interface AppFile {
  fingerprint: string;
  content: Buffer<ArrayBuffer>;
  /** The forms that the build compressed, best first. */
  packed: { encoding: string; content: Buffer<ArrayBuffer> }[];
  headers: Record<string, string>;
}

const packedForms = [
  { encoding: "br", ending: ".br" },
  { encoding: "gzip", ending: ".gz" },
];

const WORKER = "/service-worker.js";
/** Large files that the worker keeps when they are first used, and doesn't need to know before. */
const LATER = "/assets/later/";

/** Serves the built app out of memory: one build as a whole, and nothing that is not part of it. */
export function serveAppFiles(folder: string, headers: Record<string, string>): Hono {
  const files = readAppFiles(folder, JSON.stringify(headers));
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

/** Caches keep a file together with its headers, so it counts as a new one when `safety`, which all of them get, changes. */
function readAppFiles(folder: string, safety: string): Map<string, AppFile> {
  if (!existsSync(folder)) throw new Error(`No app in ${folder}: run "npm run build" first.`);

  const files = new Map<string, AppFile>();
  for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
    const path = join(entry.parentPath, entry.name);
    // The build leaves a note for itself there, too.
    const isPart = entry.isFile() && !entry.name.startsWith(".");
    if (!isPart || packedForms.some((form) => path.endsWith(form.ending))) continue;
    const address = `/${relative(folder, path).split(sep).join("/")}`;
    const packed = packedForms
      .filter((form) => existsSync(path + form.ending))
      .map((form) => ({ encoding: form.encoding, content: readFileSync(path + form.ending) }));
    files.set(address, appFile(address, readFileSync(path), packed, safety));
  }
  const worker = files.get(WORKER);
  if (worker) files.set(WORKER, withFileList(worker, files, safety));
  return files;
}

/** The service worker keeps the app on the device, so it is told every file of it. */
function withFileList(worker: AppFile, files: Map<string, AppFile>, safety: string): AppFile {
  const addresses = [...files.keys()].filter((address) => address !== WORKER && !address.startsWith(LATER));
  const list = Object.fromEntries(
    addresses.sort().map((address) => [encodeURI(address), files.get(address)!.fingerprint]),
  );
  const content = Buffer.from(`const BUILT_FILES=${JSON.stringify(list)};\n${worker.content}`);
  return appFile(WORKER, content, [{ encoding: "gzip", content: gzipSync(content) }], safety);
}

function appFile(
  address: string,
  content: AppFile["content"],
  packed: AppFile["packed"],
  safety: string,
): AppFile {
  const fingerprint = createHash("sha256").update(safety).update(content).digest("base64url").slice(0, 16);
  return {
    fingerprint,
    content,
    packed,
    headers: {
      "Content-Type": getMimeType(address) ?? "application/octet-stream",
      // The build puts a hash of the content into the names below /assets/ and nowhere else.
      "Cache-Control": address.startsWith("/assets/") ? "public, max-age=31536000, immutable" : "no-cache",
      ETag: `"${fingerprint}"`,
      Vary: "Accept-Encoding",
    },
  };
}
