import { DeltaModel } from "@/model/sync/DeltaModel";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { BookRepo } from "@/storage/books/BookRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { FileNotFoundError, ImageTransfer } from "./ImageTransfer";

const noDifference = { added: {}, deleted: {}, modified: {} };

/**
 * Sends the pictures of changes that went ahead without them. What the server has taken never changes, so the other
 * devices learn of the pictures by a change of their own.
 */
export class UploadImageOnlyDeltas {
  constructor(
    private readonly deltas = locate(DeltaRepo),
    private readonly images = locate(ImageTransfer),
    private readonly books = locate(BookRepo),
    private readonly notes = locate(NoteRepo),
  ) {}

  /** Answers whether none is left. */
  async call(): Promise<boolean> {
    let isDone = true;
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
      // The record went with data that another device has replaced.
      if (operation.method === "add" && !isThere) continue;
      try {
        await this.images.runImageOperation(operation);
        operation.isDone = true;
        if (operation.method === "add") sent.push(operation);
      } catch (error) {
        if (!(error instanceof FileNotFoundError)) {
          logError(`e = ${error}`);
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
