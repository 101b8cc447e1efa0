export interface StoredFile {
  size: number;
  content: ReadableStream<Uint8Array>;
}

export interface FileEntry {
  name: string;
  size: number;
}

/** Files by their path: "users/<uid>/db/17". A file is there whole or not at all, and is never changed, only replaced. */
export interface FileStore {
  put(path: string, content: ReadableStream<Uint8Array>, size: number): Promise<void>;
  get(path: string): Promise<StoredFile | null>;
  size(path: string): Promise<number | null>;
  delete(path: string): Promise<void>;
  /** What lies directly in a folder; empty when there is none. */
  list(folder: string): Promise<FileEntry[]>;
  /** Paths below the folder, at any depth. */
  listAll(folder: string): Promise<FileEntry[]>;
  copy(path: string, target: string): Promise<void>;
  deleteFolder(folder: string): Promise<void>;
}

/** The content ended before its size was reached, or went on after it. */
export class CutOffError extends Error {}
