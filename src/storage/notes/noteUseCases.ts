import type { KeyedRecord } from "@/model/KeyedRecord";
import type { NoteModel } from "@/model/notes/NoteModel";
import { locate } from "@/platform/locator";
import type { SaveOptions } from "../SyncingRepo";
import { NoteRepo } from "./NoteRepo";
import { noteBookLikeFilter } from "./noteFilters";

export class AddNoteUseCase {
  constructor(private readonly notes = locate(NoteRepo)) {}

  call(note: NoteModel, key?: string): Promise<KeyedRecord<string, NoteModel>> {
    return this.notes.addNew(note, { key });
  }
}

export class UpdateNoteUseCase {
  constructor(private readonly notes = locate(NoteRepo)) {}

  /** Stores a whole note: in the place of the stored one, or as a new one. */
  async call(
    note: KeyedRecord<string, NoteModel>,
    options?: SaveOptions,
  ): Promise<KeyedRecord<string, NoteModel>> {
    await this.notes.save(note, options);
    return note;
  }

  /** Changes a note as it is stored at this moment. Null when it is gone. */
  change(
    key: string,
    edit: (note: NoteModel) => void,
    options?: SaveOptions,
  ): Promise<KeyedRecord<string, NoteModel> | null> {
    return this.notes.change(key, edit, options);
  }
}

export class CountNotesUseCase {
  constructor(private readonly notes = locate(NoteRepo)) {}

  call({ bookKey, liked }: { bookKey?: string; liked?: boolean } = {}): Promise<number> {
    return this.notes.count(noteBookLikeFilter(bookKey, liked));
  }
}
