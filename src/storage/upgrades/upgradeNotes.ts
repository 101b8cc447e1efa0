/*
 * Upgrades the stored notes batch by batch. Older notes get their units and the number of their
 * reading from their book, and pictures whose files are gone are dropped at every version.
 */
import type { BookModel } from "@/model/books/BookModel";
import type { NoteModel } from "@/model/notes/NoteModel";
import { documentsPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { BookRepo } from "../books/BookRepo";
import { changeInBatches } from "../changeInBatches";
import { NoteRepo } from "../notes/NoteRepo";
import { inList } from "../RecordFilter";
import { readingOfNote } from "./readingOfNote";
import { isPictureLost } from "./upgradeBooks";

export const NOTE_VERSION = 4;

/** The repositories are given for a database that is not the live one. */
export async function upgradeNotes(
  version: number,
  notes = locate(NoteRepo),
  bookRepo = locate(BookRepo),
): Promise<void> {
  await changeInBatches(notes, async (batch) => {
    // From version 3 on no books are fetched, the map stays empty and no note is linked again. A
    // note whose book is missing stays as it is.
    const keys = version < 3 ? [...new Set(batch.map(({ value }) => value.bid))] : [];
    const found = keys.length > 0 ? await bookRepo.find({ filter: inList("_key", keys) }) : [];
    const books = new Map(found.map(({ key, value }) => [key, value]));
    for (const { value } of batch) {
      // Has to come before the check for lost pictures, which then looks for the relative path.
      if (version === 1) value.images = value.images.map(relativePath);
      const book = books.get(value.bid);
      if (book) linkToReading(value, book);
    }
    await Promise.all(batch.map(({ value }) => dropLostPictures(value)));
  });
}

function linkToReading(note: NoteModel, book: BookModel): void {
  note.pageType = book.pageType;
  note.totalPage = book.totalPage;
  // 0 stands for a book without readings.
  note.readNth = readingOfNote(book, note.createdAt)?.nth ?? 0;
}

function relativePath(path: string): string {
  return path.startsWith(`${documentsPath}/`) ? path.slice(documentsPath.length + 1) : path;
}

async function dropLostPictures(note: NoteModel): Promise<void> {
  // `filter` can't wait for a promise, so all answers are gathered first and matched by index.
  const lost = await Promise.all(note.images.map(isPictureLost));
  note.images = note.images.filter((_, index) => !lost[index]);
}
