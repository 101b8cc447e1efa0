import type { BookEntry } from "@/model/books/BookEntry";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { NoteModel } from "@/model/notes/NoteModel";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { BookRepo } from "@/storage/books/BookRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { fileBaseName } from "@/text/fileBaseName";
import { TempPageRepo } from "../recognition/TempPageRepo";
import type { NoteEditorArgs } from "./NoteEditorViewModel";
import { type LeftNote, TempNoteRepo } from "./TempNoteRepo";
import { takeOverWritten } from "./takeOverWritten";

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
  const draft = isStored ? undefined : note ? joinLeft(note, left!) : left?.note;
  const photographed = await takeUpPage();
  if (!draft) await temp.removePictures();
  const bookKey = draft?.value.bid ?? photographed?.bookKey;
  const book: BookEntry | null = bookKey ? await locate(BookRepo).get(bookKey) : null;
  return book && { book, note: note ?? undefined, draft, photographed: photographed?.page };
}

/** The note as it is stored by now, with what the reader had written. */
function joinLeft(stored: NoteEntry, { note: { value }, before }: LeftNote): NoteEntry {
  const joined = new NoteModel(stored.value);
  // The app may have ended just after it had stored a picked picture.
  const images = value.images.map(
    (image) => joined.images.find((each) => fileBaseName(each) === fileBaseName(image)) ?? image,
  );
  // Where nobody knows which pictures the reader took out, all of them stay.
  const opened = before ?? new NoteModel({ ...joined, images: [] });
  takeOverWritten(joined, opened, new NoteModel({ ...value, images }));
  joined.settle();
  return stored.copyWith(joined);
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
