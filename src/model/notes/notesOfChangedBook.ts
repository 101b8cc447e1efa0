import type { BookModel } from "../books/BookModel";
import { rescaleNote } from "../books/rescale";
import { greatestBy } from "../greatestBy";
import { KeyedRecord } from "../KeyedRecord";
import { matchItems } from "../matchItems";
import { NoteModel } from "./NoteModel";

type Note = KeyedRecord<string, NoteModel>;

export interface ChangedNotes {
  changed: Note[];
  /** Those whose reading is gone. */
  gone: Note[];
}

/**
 * What a change of readings or length does to the notes of a book: they go with their reading or take its new number,
 * and those without one join a reading that has begun. The notes of the latest reading are counted as the book is; a
 * book without readings counts all of them so. Those of earlier readings keep the form of their time.
 */
export function notesOfChangedBook(
  before: BookModel,
  after: BookModel,
  notes: readonly Note[],
  deletedNth = 0,
): ChangedNotes {
  // Readings that came with a list may share all their times.
  const kept = before.reads.filter(({ nth }) => nth !== deletedNth);
  const readings = matchItems(kept, after.reads, ({ createdAt, start, end }) => [createdAt, start, end]);
  const stayed = new Set(readings.values());
  const begun = greatestBy(
    after.reads.filter((read) => !stayed.has(read)),
    ({ nth }) => nth,
  );
  const latest = after.latestRead();
  const isRecounted = before.pageType !== after.pageType || before.totalPage !== after.totalPage;

  const result: ChangedNotes = { changed: [], gone: [] };
  for (const note of notes) {
    const earlier = before.readingByNumber(note.value.readNth);
    const joined = note.value.readNth === 0 ? begun : null;
    const reading = joined ?? (earlier && readings.get(earlier));
    if (earlier && !reading) {
      result.gone.push(note);
      continue;
    }
    const value = new NoteModel({ ...note.value, readNth: reading?.nth ?? note.value.readNth });
    if (joined) rescaleNote(value, joined === latest ? after : joined);
    else if (isRecounted && (!latest || reading === latest)) rescaleNote(value, after);
    const { readNth, pageType, totalPage } = note.value;
    const isSame = value.readNth === readNth && value.pageType === pageType && value.totalPage === totalPage;
    if (!isSame) result.changed.push(new KeyedRecord(note.key, value));
  }
  return result;
}
