import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { BookRepo } from "@/storage/books/BookRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { TempPageRepo } from "../recognition/TempPageRepo";
import type { NoteEditorArgs } from "./NoteEditorViewModel";
import { TempNoteRepo } from "./TempNoteRepo";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** The app was ended while the reader wrote a note. */
    noteLeft: NoteEditorArgs;
  }
}

/** The note that was being written when the app was ended, or the page that it was to begin with, as the editor takes it. */
export async function findLeftNote(temp = locate(TempNoteRepo)): Promise<NoteEditorArgs | null> {
  const left = await temp.load();
  const note = left && (await locate(NoteRepo).get(left.note.key));
  // A new one that is stored was stored just before the end.
  const isStored = left?.isNew && note !== null;
  if (isStored) await temp.clear();
  const draft = isStored ? undefined : left?.note;
  const photographed = await takeUpPage();
  if (!draft) await temp.removePictures();
  const bookKey = draft?.value.bid ?? photographed?.bookKey;
  const book: BookEntry | null = bookKey ? await locate(BookRepo).get(bookKey) : null;
  return book && { book, note: note ?? undefined, draft, photographed: photographed?.page };
}

/** The note comes back in any case. */
async function takeUpPage() {
  try {
    return await locate(TempPageRepo).takeUp();
  } catch (error) {
    logError("The photographed page can't be taken up", error);
    return null;
  }
}
