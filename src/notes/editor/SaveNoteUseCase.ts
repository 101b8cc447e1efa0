import { KeyedRecord } from "@/model/KeyedRecord";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { NoteModel } from "@/model/notes/NoteModel";
import { FileStore, storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { UpdateNoteUseCase } from "@/storage/notes/noteUseCases";
import { removeLocalImage } from "@/storage/removeLocalImage";
import { fileBaseName } from "@/text/fileBaseName";
import { TempNoteRepo } from "./TempNoteRepo";
import { takeOverWritten } from "./takeOverWritten";

/** A picture could not be put among those of the notes; nothing was changed. */
export class PictureNotKeptError extends Error {}

/**
 * Stores what was written in the editor. Whatever fails leaves the stored note whole and the picked pictures where they
 * are, so that it can be tried again.
 */
export class SaveNoteUseCase {
  constructor(
    private readonly notes = locate(UpdateNoteUseCase),
    private readonly temp = locate(TempNoteRepo),
    private readonly files = locate(FileStore),
  ) {}

  /** `before` is the note that the editor was opened with, null for a new one. Answers false when that is gone. */
  async call(written: NoteEntry, before: NoteModel | null): Promise<boolean> {
    const { key, value } = written;
    const images = await this.storePictures(value.images);
    const stored = new NoteModel({ ...value, images });
    const copies = images.filter((image) => !value.images.includes(image));
    const removed = before?.images.filter((image) => !images.includes(image)) ?? [];
    try {
      const saved = before
        ? await this.notes.change(key, (note) => takeOverWritten(note, before, stored))
        : await this.notes.call(new KeyedRecord(key, stored));
      if (!saved) {
        await this.removeAll(copies);
        return false;
      }
    } catch (error) {
      await this.removeAll(copies);
      throw error;
    }
    await this.tidyUp(removed);
    return true;
  }

  /** Copies the picked ones; the others are there already. */
  private async storePictures(images: readonly string[]): Promise<string[]> {
    const stored: string[] = [];
    for (const image of images) {
      if (!this.temp.isPicked(image)) {
        stored.push(image);
        continue;
      }
      const path = `verolind_data/images/notes/${fileBaseName(image)}`;
      try {
        await this.files.copy(image, storedPath(path));
        stored.push(path);
      } catch (cause) {
        logError("moveToDocument error = ", cause);
        await this.removeAll(stored.filter((each) => !images.includes(each)));
        throw new PictureNotKeptError("A picture could not be kept", { cause });
      }
    }
    return stored;
  }

  /** The note is safe: what fails from here on only leaves something behind that a later start removes. */
  private async tidyUp(removed: readonly string[]): Promise<void> {
    try {
      await this.temp.clear();
      await this.temp.removePictures();
    } catch (error) {
      logError("The note is stored, but its draft could not be removed", error);
    }
    await this.removeAll(removed);
  }

  private async removeAll(images: readonly string[]): Promise<void> {
    for (const image of images) await removeLocalImage(this.files, image);
  }
}
