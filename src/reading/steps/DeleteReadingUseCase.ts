import type { BookModel } from "@/model/books/BookModel";
import type { FileStore } from "@/platform/FileStore";
import type { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import type { NoteRepo } from "@/storage/notes/NoteRepo";
import { equals } from "@/storage/RecordFilter";
import { removeLocalImage } from "@/storage/removeLocalImage";
import type { DeltaRepo } from "@/storage/sync/DeltaRepo";

/** Deletes a reading with its notes. Later readings move up, and their notes with them. */
export class DeleteReadingUseCase {
  constructor(
    private readonly updateBook: UpdateBookUseCase,
    private readonly notes: NoteRepo,
    private readonly deltas: DeltaRepo,
    private readonly files: FileStore,
  ) {}

  async call(bookKey: string, nth: number): Promise<void> {
    const deleted = await this.notes.inTurn(async () => {
      const notes = await this.notes.find({ filter: equals("bid", bookKey) });
      const notesOfReading = notes.filter(({ value }) => value.readNth === nth);
      let newNumbers = new Map<number, number>();
      // Other devices do the same with the notes when they learn that the reading is gone.
      await this.updateBook.change(
        bookKey,
        (book) => {
          newNumbers = deleteReadingAndRenumber(book, nth);
        },
        {
          along: () => {
            const moved = notes.filter(({ value }) => {
              const number = newNumbers.get(value.readNth) ?? value.readNth;
              const hasMoved = number !== value.readNth;
              value.readNth = number;
              return hasMoved;
            });
            return this.notes.prepare(moved, notesOfReading);
          },
        },
      );
      return notesOfReading;
    });
    for (const { key, value } of deleted) {
      await this.deltas.removePendingOf("note", key);
      for (const image of value.images) await removeLocalImage(this.files, image);
    }
  }
}

/** Answers the new number of each reading that is left, by its old one. */
function deleteReadingAndRenumber(book: BookModel, nth: number): Map<number, number> {
  const isLatest = book.latestRead()?.nth === nth;
  book.reads = book.reads.filter((read) => read.nth !== nth);
  const newNumbers = new Map(book.reads.map((read, index) => [read.nth, index + 1]));
  for (const read of book.reads) read.nth = newNumbers.get(read.nth)!;
  book.refreshDerivedFields();
  if (isLatest) returnToLatestRead(book);
  return newNumbers;
}

/** The book is where the last reading that is left has brought the reader, in the form in which it was read then. */
function returnToLatestRead(book: BookModel): void {
  const read = book.latestRead();
  book.curPage = 0;
  if (!read) return;
  const { bookType, pageType, totalPage, realTotalPage, status, page } = read;
  const curPage = status === "DONE" ? totalPage : page;
  Object.assign(book, { bookType, pageType, totalPage, realTotalPage, curPage });
}
