import { FileStore } from "../FileStore";

/** Files in memory, for tests. What is given runs whenever they are opened, and can fail as a disk does. */
export function memoryFiles(onOpen = () => {}): FileStore {
  const root = memoryFolder();
  return new FileStore(async () => {
    onOpen();
    return root;
  });
}

/** A folder as browsers hand it out. */
export function memoryFolder(): FileSystemDirectoryHandle {
  return new MemoryFolder() as unknown as FileSystemDirectoryHandle;
}

/** As much of the browser's private file system as `FileStore` uses. */
class MemoryFolder {
  readonly kind = "directory";
  readonly content = new Map<string, MemoryFolder | MemoryFile>();

  constructor(
    readonly parent?: MemoryFolder,
    readonly name = "",
  ) {}

  async getDirectoryHandle(name: string, { create = false } = {}): Promise<MemoryFolder> {
    return this.get(name, MemoryFolder, create);
  }

  async getFileHandle(name: string, { create = false } = {}): Promise<MemoryFile> {
    return this.get(name, MemoryFile, create);
  }

  async removeEntry(name: string): Promise<void> {
    if (!this.content.delete(name)) throw new DOMException(name, "NotFoundError");
  }

  async *values() {
    yield* this.content.values();
  }

  private get<T extends MemoryFolder | MemoryFile>(
    name: string,
    type: new (folder: MemoryFolder, name: string) => T,
    create: boolean,
  ): T {
    const found = this.content.get(name);
    if (found instanceof type) return found;
    if (found) throw new DOMException(name, "TypeMismatchError");
    if (!create) throw new DOMException(name, "NotFoundError");
    const made = new type(this, name);
    this.content.set(name, made);
    return made;
  }
}

class MemoryFile {
  readonly kind = "file";
  private file = new File([], "");

  constructor(
    private folder: MemoryFolder,
    public name: string,
  ) {}

  async getFile(): Promise<File> {
    const { lastModified } = this.file;
    return new File([this.file], this.name, { lastModified });
  }

  async createWritable(): Promise<WritableStream<BlobPart>> {
    const parts: BlobPart[] = [];
    return new WritableStream({
      write: (part) => void parts.push(part),
      close: () => {
        this.file = new File(parts, this.name, { lastModified: Date.now() });
      },
    });
  }

  async move(folder: MemoryFolder, name: string): Promise<void> {
    this.folder.content.delete(this.name);
    folder.content.set(name, this);
    this.folder = folder;
    this.name = name;
  }
}
