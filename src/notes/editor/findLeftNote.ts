import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import type { NoteEditorArgs } from "./NoteEditorViewModel";
import { TempNoteRepo } from "./TempNoteRepo";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** The app was ended while the reader wrote a note. */
    noteLeft: NoteEditorArgs;
  }
}

/** The note that was being written when the app was ended, with its book, as the editor takes it. */
export async function findLeftNote(temp = locate(TempNoteRepo)): Promise<NoteEditorArgs | null> {
  const left = await temp.load();
  const note = left && (await locate(NoteRepo).get(left.note.key));
  // A new one that is stored was stored just before the end.
  if (!left || (left.isNew && note)) {
    if (left) await temp.clear();
    await temp.removePictures();
    return null;
  }
  const book: BookEntry | null = await locate(BookRepo).get(left.note.value.bid);
  return book && { book, note: note ?? undefined, draft: left.note };
}
