import type { BookModel } from "@/model/books/BookModel";
import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { ChangeBookWithNotesUseCase } from "@/storage/books/ChangeBookWithNotesUseCase";
import { removeLocalImage } from "@/storage/removeLocalImage";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";

/** Deletes a reading with its notes. Later readings move up, and their notes with them. */
export class DeleteReadingUseCase {
  constructor(
    private readonly changeBook = locate(ChangeBookWithNotesUseCase),
    private readonly deltas = locate(DeltaRepo),
    private readonly files = locate(FileStore),
  ) {}

  async call(bookKey: string, nth: number): Promise<void> {
    const edit = (book: BookModel) => deleteReadingAndRenumber(book, nth);
    const { goneNotes } = await this.changeBook.call(bookKey, edit, nth);
    for (const { key, value } of goneNotes) {
      await this.deltas.removePendingOf("note", key);
      for (const image of value.images) await removeLocalImage(this.files, image);
    }
  }
}

function deleteReadingAndRenumber(book: BookModel, nth: number): void {
  const isLatest = book.latestRead()?.nth === nth;
  book.reads = book.reads.filter((read) => read.nth !== nth);
  for (const [index, read] of book.reads.entries()) read.nth = index + 1;
  book.refreshDerivedFields();
  if (isLatest) book.returnToLatestRead();
}
