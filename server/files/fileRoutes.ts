import { type Context, Hono } from "hono";
import { getMimeType } from "hono/utils/mime";
import type { ReaderEnv } from "../accounts/requireReader.ts";
import { TurnsOfEach } from "../guards/Turns.ts";
import { takeWithAnswer } from "../guards/takeWithAnswer.ts";
import type { Limits } from "../settings.ts";
import type { AccountRoom } from "../storage/AccountRoom.ts";
import { CutOffError, type FileStore } from "./FileStore.ts";
import { folderOf, kindOfFile } from "./readerFiles.ts";

/** Of each reader at once. They can be long, and are held in memory. */
const MOST_LISTS = 4;

const folders = ["verolind_data/images/books", "verolind_data/images/notes", "db", "backup"];

/** A reader's pictures, databases and archives. A path that ends in "/" lists its folder. */
export function fileRoutes(files: FileStore, room: AccountRoom, limits: Limits) {
  const lists = new TurnsOfEach(MOST_LISTS);
  return new Hono<ReaderEnv>()
    .put("/*", async (c) => {
      const path = pathOf(c);
      const kind = kindOfFile(path);
      if (!kind) return c.json({ error: "invalid-path" }, 400);
      const size = Number(c.req.header("Content-Length") ?? Number.NaN);
      if (!Number.isSafeInteger(size)) return c.json({ error: "length-required" }, 411);
      if (size > limits[kind]) return c.json({ error: "too-large" }, 413);
      const { uid } = c.var;
      try {
        const put = () => files.put(`${folderOf(uid)}/${path}`, c.req.raw.body ?? new Blob().stream(), size);
        await room.storeFile(uid, { path, size }, c.req.raw.signal, put);
      } catch (error) {
        if (error instanceof CutOffError) return c.json({ error: "cut-off" }, 400);
        throw error;
      }
      return c.json({ ok: true });
    })
    .get("/*", async (c) => {
      const path = pathOf(c);
      if (path.endsWith("/")) {
        const folder = path.slice(0, -1);
        if (!folders.includes(folder)) return c.json({ error: "invalid-path" }, 400);
        const list = () => files.list(`${folderOf(c.var.uid)}/${folder}`);
        return c.json({ files: await takeWithAnswer(c, lists, c.var.uid, list) });
      }
      const kind = kindOfFile(path);
      // Asked for its size only, the file isn't opened.
      const place = `${folderOf(c.var.uid)}/${path}`;
      const isHead = c.req.raw.method === "HEAD";
      const size = kind && isHead ? await files.size(place) : null;
      const file = kind && !isHead ? await files.get(place) : null;
      if (size === null && !file) return c.json({ error: "object-not-found" }, 404);
      const type = getMimeType(path) ?? "";
      // Drawings can run scripts.
      const isPicture = kind === "picture" && /^image\/(?!svg)/.test(type);
      return c.body((file?.content ?? null) as ReadableStream, 200, {
        "Content-Length": String(file?.size ?? size),
        "Content-Type": isPicture ? type : "application/octet-stream",
        // A link that names a version always means the same picture.
        "Cache-Control": c.req.query("v") ? "private, max-age=31536000, immutable" : "no-store",
      });
    })
    .delete("/*", async (c) => {
      const path = pathOf(c);
      if (!kindOfFile(path)) return c.json({ error: "invalid-path" }, 400);
      await files.delete(`${folderOf(c.var.uid)}/${path}`);
      return c.json({ ok: true });
    });
}

/** What follows "/api/files/". */
function pathOf(c: Context): string {
  const path = new URL(c.req.url).pathname.split("/").slice(3).join("/");
  try {
    return decodeURIComponent(path);
  } catch {
    return "";
  }
}
