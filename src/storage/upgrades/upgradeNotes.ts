import type { BookModel } from "@/model/books/BookModel";
import type { NoteModel } from "@/model/notes/NoteModel";
import { documentsPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { BookRepo } from "../books/BookRepo";
import { NoteRepo } from "../notes/NoteRepo";
import { readingOfNote } from "./readingOfNote";
import { isPictureLost } from "./upgradeBooks";

export const NOTE_VERSION = 4;

/** The repositories are given for a database that is not the live one. */
export async function upgradeNotes(
  version: number,
  notes = locate(NoteRepo),
  bookRepo = locate(BookRepo),
): Promise<void> {
  const all = await notes.find();
  const books = version < 3 && all.length > 0 ? await booksByKey(bookRepo) : new Map<string, BookModel>();
  for (const { value } of all) {
    if (version === 1) value.images = value.images.map(relativePath);
    const book = books.get(value.bid);
    if (book) linkToReading(value, book);
    value.images = await withoutLostPictures(value.images);
  }
  await notes.putAll(all, { notify: false });
}

async function booksByKey(repo: BookRepo): Promise<Map<string, BookModel>> {
  const books = await repo.find();
  return new Map(books.map(({ key, value }) => [key, value]));
}

function linkToReading(note: NoteModel, book: BookModel): void {
  note.pageType = book.pageType;
  note.totalPage = book.totalPage;
  note.readNth = readingOfNote(book, note.createdAt)?.nth ?? 0;
}

function relativePath(path: string): string {
  return path.startsWith(`${documentsPath}/`) ? path.slice(documentsPath.length + 1) : path;
}

async function withoutLostPictures(paths: readonly string[]): Promise<string[]> {
  const lost = await Promise.all(paths.map(isPictureLost));
  return paths.filter((_, index) => !lost[index]);
}
