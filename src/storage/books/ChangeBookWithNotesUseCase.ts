import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { isSameValue } from "@/model/isSameValue";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { NoteModel } from "@/model/notes/NoteModel";
import { type ChangedNotes, notesOfChangedBook } from "@/model/notes/notesOfChangedBook";
import { GONE_NOTES } from "@/model/sync/bookChanges";
import { locate } from "@/platform/locator";
import { NoteRepo } from "../notes/NoteRepo";
import { equals } from "../RecordFilter";
import type { Edit } from "../SyncingRepo";
import { UpdateBookUseCase } from "./UpdateBookUseCase";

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
export class ChangeBookWithNotesUseCase {
  constructor(
    private readonly updateBook = locate(UpdateBookUseCase),
    private readonly notes = locate(NoteRepo),
  ) {}

  /** `deletedNth` is the number of the reading that the edit takes away. */
  call(key: string, edit: Edit<BookModel>, deletedNth?: number): Promise<BookWithNotes> {
    return this.notes.inTurn(async () => {
      const notes = await this.notes.find({ filter: equals("bid", key) });
      let follow: ChangedNotes = { changed: [], gone: [] };
      const book = await this.updateBook.change(
        key,
        async (book, before) => {
          const answer = await edit(book, before);
          if (!isSameValue(before.reads, book.reads)) book.settleReads();
          follow = notesOfChangedBook(before, book, notes, deletedNth);
          return answer;
        },
        {
          along: () => this.notes.prepare(follow.changed, follow.gone),
          // Another device may hold notes of the same reading that this one never had: those stay.
          beside: () => ({ [GONE_NOTES]: follow.gone.map(({ key }) => key) }),
        },
      );
      return { book, goneNotes: follow.gone };
    });
  }
}
