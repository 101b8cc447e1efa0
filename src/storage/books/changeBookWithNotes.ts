import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { NoteModel } from "@/model/notes/NoteModel";
import { type ChangedNotes, notesOfChangedBook } from "@/model/notes/notesOfChangedBook";
import type { NoteRepo } from "../notes/NoteRepo";
import { equals } from "../RecordFilter";
import type { Edit } from "../SyncingRepo";
import type { UpdateBookUseCase } from "./UpdateBookUseCase";

interface BookWithNotes {
  /** Null when it is gone. */
  book: BookEntry | null;
  /** Their reading was deleted, and they with it. */
  goneNotes: readonly KeyedRecord<string, NoteModel>[];
}

/**
 * Changes readings or length of a book, and its notes with it: all of that is kept, or nothing. Other devices do the same
 * with the notes when they learn of the change.
 */
export function changeBookWithNotes(
  updateBook: UpdateBookUseCase,
  notes: NoteRepo,
  key: string,
  edit: Edit<BookModel>,
): Promise<BookWithNotes> {
  return notes.inTurn(async () => {
    const stored = await notes.find({ filter: equals("bid", key) });
    let follow: ChangedNotes = { changed: [], gone: [] };
    const book = await updateBook.change(
      key,
      async (book, before) => {
        const answer = await edit(book, before);
        follow = notesOfChangedBook(before, book, stored);
        return answer;
      },
      { along: () => notes.prepare(follow.changed, follow.gone) },
    );
    return { book, goneNotes: follow.gone };
  });
}
