import type { KeyedRecord } from "@/model/KeyedRecord";
import type { NoteModel } from "@/model/notes/NoteModel";
import type { FileStore } from "@/platform/FileStore";
import { removeLocalImage } from "../removeLocalImage";
import type { SaveOptions } from "../SyncingRepo";
import type { NoteRepo } from "./NoteRepo";

/** Deletes a note with its pictures. */
export class DeleteNoteUseCase {
  constructor(
    private readonly notes: NoteRepo,
    private readonly files: FileStore,
  ) {}

  async call(note: KeyedRecord<string, NoteModel>, options?: SaveOptions): Promise<void> {
    await this.notes.remove(note, options);
    for (const image of note.value.images) await removeLocalImage(this.files, image);
  }
}
