/*
 * Deletes the stored note first, then its local pictures one after another.
 */
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { NoteModel } from "@/model/notes/NoteModel";
import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { removeLocalImage } from "../removeLocalImage";
import type { SaveOptions } from "../SyncingRepo";
import { NoteRepo } from "./NoteRepo";

/** Deletes a note with its pictures. */
export class DeleteNoteUseCase {
  constructor(
    private readonly notes = locate(NoteRepo),
    private readonly files = locate(FileStore),
  ) {}

  async call(note: KeyedRecord<string, NoteModel>, options?: SaveOptions): Promise<void> {
    // The record goes first: if removing it fails, the pictures are still there for the note that
    // remains.
    await this.notes.remove(note, options);
    // The list of pictures comes from the note passed in, not from a fresh read.
    for (const image of note.value.images) await removeLocalImage(this.files, image);
  }
}
