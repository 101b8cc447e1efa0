import { DeltaModel } from "@/model/sync/DeltaModel";
import { deltaVersions } from "@/model/sync/deltaBuilders";
import { ImageOperationModel } from "@/model/sync/ImageOperationModel";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { BookRepo } from "@/storage/books/BookRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { fileBaseName } from "@/text/fileBaseName";
import { isAccountFull } from "./AccountData";
import { FileNotFoundError, ImageTransfer } from "./ImageTransfer";

const noDifference = { added: {}, deleted: {}, modified: {} };

/**
 * Sends the pictures of changes that went ahead without them. What the server has taken never changes, so the other
 * devices learn of the pictures by a change of their own.
 */
export class UploadImageOnlyDeltas {
  /** In bytes, the smallest that had no room this time. To try all others would keep the reader's words waiting, too. */
  private tooLarge = Number.POSITIVE_INFINITY;

  constructor(
    private readonly deltas = locate(DeltaRepo),
    private readonly images = locate(ImageTransfer),
    private readonly books = locate(BookRepo),
    private readonly notes = locate(NoteRepo),
  ) {}

  /** The account had no room for these pictures, which records show: they wait as those of a change do. */
  async sendLater(paths: readonly string[]): Promise<void> {
    if (paths.length === 0) return;
    const late = new Set(paths.map(fileBaseName));
    for (const { imageOperations } of await this.deltas.uploadingDeltas())
      for (const { filePath, isDone } of imageOperations) if (!isDone) late.delete(fileBaseName(filePath));
    const books = await this.books.readFields(["image"]);
    for (const { key, fields } of books) await this.keepWaiting("book", key, [fields.image ?? ""], late);
    const notes = await this.notes.readFields(["images"]);
    for (const { key, fields } of notes) await this.keepWaiting("note", key, fields.images ?? [], late);
    // Out of the database, which may be about to be sent.
    await this.deltas.collect();
  }

  /** Answers whether none is left. */
  async call(): Promise<boolean> {
    let isDone = true;
    this.tooLarge = Number.POSITIVE_INFINITY;
    for (const delta of await this.deltas.deltasWithOpenImages()) {
      if (await this.sendImages(delta)) await this.deltas.removeUploading(delta.docId);
      else isDone = false;
    }
    return isDone;
  }

  /** Whether nothing is left to do. */
  private async sendImages(delta: DeltaModel): Promise<boolean> {
    const sent = [];
    const isThere = await this.hasRecord(delta);
    for (const operation of delta.imageOperations.filter(({ isDone }) => !isDone)) {
      const isAddition = operation.method === "add";
      // The record went with data that another device has replaced.
      if (isAddition && !isThere) continue;
      const size = isAddition ? await this.images.sizeOfImageFile(operation.filePath) : 0;
      if (isAddition && size >= this.tooLarge) return false;
      try {
        await this.images.runImageOperation(operation);
        operation.isDone = true;
        if (isAddition) sent.push(operation);
      } catch (error) {
        if (!(error instanceof FileNotFoundError)) {
          logError(`e = ${error}`);
          if (isAccountFull(error)) this.tooLarge = size;
          return false;
        }
        await this.takeOut(delta, operation.filePath);
      }
    }
    if (sent.length > 0) {
      const { type, modelKey, modelVersion } = delta;
      const follower = DeltaModel.update(noDifference, modelVersion, sent);
      await this.deltas.saveDelta(Object.assign(follower, { type, modelKey }));
    }
    return true;
  }

  private async keepWaiting(
    type: "book" | "note",
    modelKey: string,
    images: readonly string[],
    late: ReadonlySet<string>,
  ): Promise<void> {
    const additions = images
      .filter((path) => late.has(fileBaseName(path)))
      .map((path) => new ImageOperationModel("add", path));
    if (additions.length === 0) return;
    const delta = DeltaModel.update(noDifference, deltaVersions[type], additions);
    await this.deltas.saveDelta(Object.assign(delta, { type, modelKey, dataUploaded: true }));
  }

  private async hasRecord({ type, modelKey }: DeltaModel): Promise<boolean> {
    const repo = { book: this.books, note: this.notes }[type as string];
    return !repo || (await repo.get(modelKey!)) !== null;
  }

  /** Its file is gone, so nobody will ever see it. */
  private async takeOut({ type, modelKey }: DeltaModel, path: string): Promise<void> {
    if (type === "book") {
      await this.books.change(modelKey!, (book) => {
        if (book.image === path) book.image = "";
      });
    }
    if (type === "note") {
      await this.notes.change(modelKey!, (note) => {
        note.images = note.images.filter((image) => image !== path);
      });
    }
  }
}
