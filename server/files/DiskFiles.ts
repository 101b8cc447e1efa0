import { randomUUID } from "node:crypto";
import { createReadStream } from "node:fs";
import { link, mkdir, open, readdir, rename, rm, stat } from "node:fs/promises";
import { dirname, join } from "node:path";
import { Readable } from "node:stream";
import { CutOffError, type FileEntry, type FileStore, type StoredFile } from "./FileStore.ts";

/** Looked at all at once, ten thousands of pictures would halt the server. */
const MOST_AT_ONCE = 50;

/** Files on the server's own disk. */
export class DiskFiles implements FileStore {
  constructor(private readonly root: string) {}

  async put(path: string, content: ReadableStream<Uint8Array>, size: number): Promise<void> {
    await this.place(path, async (aside) => {
      const file = await open(aside, "wx");
      try {
        let written = 0;
        for await (const part of content) {
          written += part.length;
          if (written > size) break;
          await file.write(part);
        }
        if (written !== size) throw new CutOffError(`${written} bytes in place of ${size}`);
        await file.sync();
      } finally {
        await file.close();
      }
    });
  }

  async get(path: string): Promise<StoredFile | null> {
    const size = await this.size(path);
    if (size === null) return null;
    return { size, content: Readable.toWeb(createReadStream(join(this.root, path))) as ReadableStream };
  }

  async size(path: string): Promise<number | null> {
    const found = await stat(join(this.root, path)).catch(nothingFor("ENOENT", "ENOTDIR"));
    return found?.isFile() ? found.size : null;
  }

  async delete(path: string): Promise<void> {
    await rm(join(this.root, path), { force: true });
  }

  async list(folder: string): Promise<FileEntry[]> {
    return this.read(folder, false);
  }

  async listAll(folder: string): Promise<FileEntry[]> {
    return this.read(folder, true);
  }

  /** Both names lead to the same bytes, which takes no room: a file is never written again. */
  async copy(path: string, target: string): Promise<void> {
    await this.place(target, (aside) => link(join(this.root, path), aside));
  }

  async deleteFolder(folder: string): Promise<void> {
    await rm(join(this.root, folder), { recursive: true, force: true });
  }

  /** What was begun and never ended. */
  async deleteUnfinished(olderThanMs: number): Promise<void> {
    const unfinished = join(this.root, "unfinished");
    for (const name of (await readdir(unfinished).catch(nothingFor("ENOENT"))) ?? []) {
      const path = join(unfinished, name);
      const found = await stat(path).catch(nothingFor("ENOENT"));
      if (found && Date.now() - found.mtimeMs > olderThanMs) await rm(path, { force: true });
    }
  }

  private async place(path: string, write: (aside: string) => Promise<void>): Promise<void> {
    const target = join(this.root, path);
    const aside = join(this.root, "unfinished", randomUUID());
    await mkdir(dirname(aside), { recursive: true });
    await mkdir(dirname(target), { recursive: true });
    try {
      await write(aside);
      await rename(aside, target);
    } finally {
      // Two names of the same bytes stay both when one is to take the other's place.
      await rm(aside, { force: true });
    }
    await syncFolder(dirname(target));
  }

  private async read(folder: string, recursive: boolean): Promise<FileEntry[]> {
    const root = join(this.root, folder);
    const found = await readdir(root, { withFileTypes: true, recursive }).catch(nothingFor("ENOENT"));
    const files = (found ?? []).filter((entry) => entry.isFile());
    const entries: FileEntry[] = [];
    for (let start = 0; start < files.length; start += MOST_AT_ONCE) {
      const looks = files.slice(start, start + MOST_AT_ONCE).map(async (file) => {
        const path = join(file.parentPath, file.name);
        const status = await stat(path).catch(nothingFor("ENOENT"));
        return status && { name: path.slice(root.length + 1), size: status.size };
      });
      entries.push(...(await Promise.all(looks)).filter((entry) => entry != null));
    }
    return entries;
  }
}

/** A new name is safe from a power cut only once its folder is. Not every system can do it. */
async function syncFolder(folder: string): Promise<void> {
  const opened = await open(folder).catch(() => null);
  await opened?.sync().catch(() => {});
  await opened?.close();
}

const nothingFor =
  (...codes: string[]) =>
  (error: NodeJS.ErrnoException) => {
    if (codes.includes(error.code ?? "")) return null;
    throw error;
  };
