import { DiskFullError } from "./database";
import { openForWriting } from "./openForWriting";

export const documentsPath = "/documents";
export const temporaryPath = "/temporary";
const cachePath = "/cache";

/** The file of a path as records hold it: most begin below the documents folder. */
export function storedPath(path: string): string {
  return path.startsWith("/") ? path : `${documentsPath}/${path}`;
}

/** What is being written. Nothing here is whole, so the next run removes what it finds. */
const UNFINISHED = "unfinished";

interface StoredFile {
  path: string;
  size: number;
  /** When its content was written, in epoch milliseconds. */
  changedAt: number;
}

type FileContent = string | Blob | BufferSource | ReadableStream<Uint8Array>;

declare global {
  interface FileSystemFileHandle {
    /** Replaces a file of that name. The browsers have it, the types don't yet. */
    move(folder: FileSystemDirectoryHandle, name: string): Promise<void>;
    /** Chrome alone has it. */
    remove(): Promise<void>;
  }
}

/**
 * The app's own files, by paths such as "/documents/verolind_data/images/books/1.jpg".
 * A folder comes with its first file. An empty file is none yet: see `copyTo`.
 * Databases are no files here: see `DatabaseFiles`.
 */
export class FileStore {
  private cleaned: Promise<void> | undefined;
  /** Where files were last looked for: the covers of a page lie side by side. */
  private lastFolder: { path: string; found: Promise<FileSystemDirectoryHandle | undefined> } | undefined;

  constructor(private readonly openRoot = () => navigator.storage.getDirectory()) {}

  async exists(path: string): Promise<boolean> {
    return (await this.findWhole(path)) !== undefined;
  }

  /** Whether a file stands there that may be empty, as it only marks something. */
  async hasMark(path: string): Promise<boolean> {
    return (await this.find(path)) !== undefined;
  }

  /** The file, whose content is read from the disk when it is used. */
  async read(path: string): Promise<File> {
    const file = await this.findWhole(path);
    if (!file) throw new Error(`There is no file ${path}`);
    return file;
  }

  /** Writes beside the old file, and swaps when the new one is whole. */
  async write(path: string, content: FileContent): Promise<void> {
    try {
      const place = await this.placeFor(path);
      this.cleaned ??= this.removeUnfinished();
      await this.cleaned;
      const unfinished = await this.makeFolder([UNFINISHED]);
      const file = await unfinished.getFileHandle(crypto.randomUUID(), { create: true });
      try {
        const disk = await openForWriting(file, [UNFINISHED, file.name]);
        if (content instanceof ReadableStream) {
          await content.pipeTo(disk);
        } else {
          const writer = disk.getWriter();
          await writer.write(content);
          await writer.close();
        }
        await moveTo(file, ...place);
      } catch (error) {
        await unfinished.removeEntry(file.name).catch(() => {});
        throw error;
      }
    } catch (error) {
      throw asDiskFullError(error as Error, path);
    }
  }

  async copy(from: string, to: string): Promise<void> {
    await this.write(to, await this.read(from));
  }

  /** Moves a file, or every file of a folder. Files that are there already are replaced. */
  async move(from: string, to: string): Promise<void> {
    const target = partsOf(to);
    if (partsOf(from).every((part, i) => part === target[i]))
      throw new Error(`${from} can't move into itself`);
    const file = await this.find(from);
    if (file) return moveTo(file, ...(await this.placeFor(to)));
    const folder = await this.findFolder(partsOf(from));
    if (!folder) throw new Error(`There is no file ${from}`);
    await moveFiles(folder, await this.makeFolder(target));
    await this.remove(from);
  }

  /** Removes a file, or a folder with everything in it. */
  async remove(path: string): Promise<void> {
    const parts = partsOf(path);
    const name = parts.pop()!;
    this.lastFolder = undefined;
    const folder = await this.findFolder(parts);
    await folder?.removeEntry(name, { recursive: true }).catch(nothingWhenMissing);
  }

  /** The files directly in a folder, in the order of their names. */
  async filesIn(path: string): Promise<StoredFile[]> {
    const folder = await this.findFolder(partsOf(path));
    return folder ? listFiles(folder, path, false) : [];
  }

  /** The files in a folder and in all folders below. */
  async filesBelow(path: string): Promise<StoredFile[]> {
    const folder = await this.findFolder(partsOf(path));
    return folder ? listFiles(folder, path, true) : [];
  }

  private async findWhole(path: string): Promise<File | undefined> {
    const file = await (await this.find(path))?.getFile().catch(nothingWhenMissing);
    return file?.size ? file : undefined;
  }

  private async find(path: string): Promise<FileSystemFileHandle | undefined> {
    const parts = partsOf(path);
    const name = parts.pop()!;
    const at = parts.join("/");
    if (this.lastFolder?.path !== at) this.lastFolder = { path: at, found: this.findFolder(parts) };
    const { lastFolder } = this;
    try {
      const folder = await lastFolder.found;
      // It may come later.
      if (!folder && this.lastFolder === lastFolder) this.lastFolder = undefined;
      return await folder?.getFileHandle(name).catch(nothingWhenMissing);
    } catch {
      // An iPhone forgets the folders that an app had opened before it rested for long.
      this.lastFolder = undefined;
      return (await this.findFolder(parts))?.getFileHandle(name).catch(nothingWhenMissing);
    }
  }

  private async findFolder(parts: string[]): Promise<FileSystemDirectoryHandle | undefined> {
    let folder: FileSystemDirectoryHandle | undefined = await this.openRoot();
    for (const part of parts) folder = await folder?.getDirectoryHandle(part).catch(nothingWhenMissing);
    return folder;
  }

  private async placeFor(path: string): Promise<[FileSystemDirectoryHandle, string]> {
    const parts = partsOf(path);
    const name = parts.pop()!;
    if (parts.length === 0) throw new Error(`${path} is a folder`);
    return [await this.makeFolder(parts), name];
  }

  private async makeFolder(parts: string[]): Promise<FileSystemDirectoryHandle> {
    let folder = await this.openRoot();
    for (const part of parts) folder = await folder.getDirectoryHandle(part, { create: true });
    return folder;
  }

  private async removeUnfinished(): Promise<void> {
    try {
      await (await this.openRoot()).removeEntry(UNFINISHED, { recursive: true });
    } catch {
      // There is nothing, or a tab that gave way is still writing: that goes with a later run.
    }
  }
}

/** The names along a path. Refuses one that could lead out of the app's folders, as a name from outside might. */
function partsOf(path: string): string[] {
  const parts = path.split("/").filter((part) => part !== "");
  const isInside = [documentsPath, temporaryPath, cachePath].includes(`/${parts[0]}`);
  if (isInside && !parts.some((part) => part === "." || part === ".." || part.includes("\\"))) return parts;
  throw new Error(`Not a path in the app's folders: ${path}`);
}

async function contentOf(folder: FileSystemDirectoryHandle) {
  const entries: (FileSystemFileHandle | FileSystemDirectoryHandle)[] = [];
  for await (const entry of folder.values()) {
    // Chrome leaves one behind when it ends in the middle of a write, and gives none away that is still written.
    if (entry.name.endsWith(".crswap")) folder.removeEntry(entry.name).catch(() => {});
    else entries.push(entry as (typeof entries)[0]);
  }
  return entries;
}

/** Moves a file, also over another one. */
async function moveTo(
  file: FileSystemFileHandle,
  folder: FileSystemDirectoryHandle,
  name: string,
): Promise<void> {
  try {
    await file.move(folder, name);
  } catch (error) {
    // Chrome before version 126 moves nothing on Android.
    if ((error as Error).name === "NotAllowedError") return copyTo(file, folder, name);
    // iPhones before iOS 17 want the place empty.
    const old = await folder.getFileHandle(name).catch(() => undefined);
    if (!old || (error as Error).name !== "UnknownError") throw error;
    const aside = crypto.randomUUID();
    await old.move(folder, aside);
    await file.move(folder, name).catch(async (error) => {
      await old.move(folder, name);
      throw error;
    });
    await folder.removeEntry(aside);
  }
}

/** Moves a file by its content. Until the new one is whole, the old one stays, or an empty one if there was none. */
async function copyTo(
  file: FileSystemFileHandle,
  folder: FileSystemDirectoryHandle,
  name: string,
): Promise<void> {
  const copy = await folder.getFileHandle(name, { create: true });
  try {
    await (await file.getFile()).stream().pipeTo(await copy.createWritable());
  } catch (error) {
    throw asDiskFullError(error as Error, name);
  }
  await file.remove();
}

async function moveFiles(from: FileSystemDirectoryHandle, to: FileSystemDirectoryHandle): Promise<void> {
  for (const entry of await contentOf(from)) {
    if (entry.kind === "file") await moveTo(entry, to, entry.name);
    else await moveFiles(entry, await to.getDirectoryHandle(entry.name, { create: true }));
  }
}

async function listFiles(
  folder: FileSystemDirectoryHandle,
  path: string,
  deep: boolean,
): Promise<StoredFile[]> {
  const found = (await contentOf(folder)).map(async (entry) => {
    const at = `${path}/${entry.name}`;
    if (entry.kind === "directory") return deep ? listFiles(entry, at, true) : [];
    const { size, lastModified } = await entry.getFile();
    return size > 0 ? [{ path: at, size, changedAt: lastModified }] : [];
  });
  return (await Promise.all(found)).flat().sort((a, b) => (a.path < b.path ? -1 : 1));
}

/** An error as it is, but for what browsers say when there is no room. */
function asDiskFullError(error: Error, file: string): Error {
  return error.name === "QuotaExceededError" ? new DiskFullError(file, { cause: error }) : error;
}

function nothingWhenMissing(error: DOMException): undefined {
  // A folder where a file is asked for, or the other way round, is a missing one too.
  if (error.name !== "NotFoundError" && error.name !== "TypeMismatchError") throw error;
}
