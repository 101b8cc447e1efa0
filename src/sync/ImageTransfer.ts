import { UnreachableError } from "@/cloud/CloudConnection";
import { FileCloud } from "@/cloud/FileCloud";
import type { ImageOperationModel } from "@/model/sync/ImageOperationModel";
import { TempNoteRepo } from "@/notes/editor/TempNoteRepo";
import { FileStore, storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logDebug } from "@/platform/log";
import { BookRepo } from "@/storage/books/BookRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { equals } from "@/storage/RecordFilter";
import { removeLocalImage } from "@/storage/removeLocalImage";

const TRIES = 3;
const MISSING_CHECKS = 10;
const PAUSE_MS = 100;

const imagesFolder = storedPath("verolind_data/images/");

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

export class FileNotFoundError extends Error {
  override name = "FileNotFoundError";

  constructor() {
    super("File not found");
  }
}

/** Whether a picture lies where pictures of records do: other devices and archives can name any path. */
export function isImagePath(path: string): boolean {
  return storedPath(path).startsWith(imagesFolder) && !path.split("/").includes("..");
}

/** Takes pictures of books and notes to the account's files and back. */
export class ImageTransfer {
  constructor(
    private readonly cloud = locate(FileCloud),
    private readonly files = locate(FileStore),
    private readonly books = locate(BookRepo),
    private readonly notes = locate(NoteRepo),
    private readonly draft = locate(TempNoteRepo),
  ) {}

  /** What a change of this device does to the account's pictures. */
  async runImageOperation({ method, filePath, isDone }: ImageOperationModel): Promise<void> {
    if (isDone || !isImagePath(filePath)) return;
    if (method === "add") await this.uploadImageFile(filePath);
    if (method === "delete") await this.deleteImageFile(filePath);
  }

  deleteImageFile(path: string): Promise<void> {
    return tryAgain(() => this.cloud.delete(cloudPath(path)));
  }

  /** In bytes; 0 when it isn't there. */
  async sizeOfImageFile(path: string): Promise<number> {
    const file = storedPath(path);
    return (await this.files.exists(file)) ? (await this.files.read(file)).size : 0;
  }

  async uploadImageFile(path: string): Promise<void> {
    // It may still be written.
    for (let check = 0; !(await this.files.exists(storedPath(path))); check++) {
      if (check === MISSING_CHECKS) throw new FileNotFoundError();
      await wait(PAUSE_MS);
    }
    const file = await this.files.read(storedPath(path));
    await tryAgain(() => this.cloud.put(cloudPath(path), file));
  }

  /** A picture that the account doesn't have, or no more, is none to wait for. */
  async downloadImageFile(path: string): Promise<void> {
    if (!isImagePath(path) || (await this.files.exists(storedPath(path)))) return;
    const content = await tryAgain(() => this.cloud.get(cloudPath(path)));
    if (content) await this.files.write(storedPath(path), content);
  }

  /** Another record may show the same picture; or the note was deleted elsewhere, and its reader is writing on. */
  async removeUnusedImage(path: string): Promise<void> {
    const ofNote = equals("images", path, { anyInList: true });
    const uses = (await this.books.count(equals("image", path))) + (await this.notes.count(ofNote));
    const left = await this.draft.load();
    if (uses === 0 && !left?.note.value.images.includes(path)) await removeLocalImage(this.files, path);
  }
}

/** The account keeps pictures under the paths that records name. */
const cloudPath = (path: string) => path.replace(/^\//, "");

async function tryAgain<T>(transfer: () => Promise<T>): Promise<T> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await transfer();
    } catch (error) {
      logDebug(() => `_tryFutureTask() attempt ${attempt}/${TRIES} failed: ${error}`);
      if (attempt === TRIES || !(error instanceof UnreachableError)) throw error;
      await wait(attempt * PAUSE_MS);
    }
  }
}
