import type { BookModel } from "@/model/books/BookModel";
import { notesOfChangedBook } from "@/model/notes/notesOfChangedBook";
import type { NoteRepo } from "../notes/NoteRepo";
import { inList } from "../RecordFilter";
import type { RecordChange } from "../SyncingRepo";
import type { BookRepo } from "./BookRepo";

/** Stores new and changed books, and the notes that follow the readings of the changed ones: all of that, or nothing. */
export async function saveBooksWithNotes(
  books: BookRepo,
  notes: NoteRepo,
  changes: readonly RecordChange<BookModel>[],
): Promise<void> {
  const known = changes.flatMap(({ record: { key, value }, stored }) =>
    stored ? [{ key, before: stored, after: value }] : [],
  );
  const keys = known.map(({ key }) => key);
  const theirs = await notes.find({ filter: inList("bid", keys) });
  const moved = known.flatMap(({ key, before, after }) => {
    const own = theirs.filter(({ value }) => value.bid === key);
    return notesOfChangedBook(before, after, own).changed;
  });
  await books.saveChanges(changes, { along: () => notes.prepare(moved) });
}
