import type { BookModel } from "@/model/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { FileStore } from "@/platform/FileStore";
import type { DeleteNoteUseCase } from "../notes/DeleteNoteUseCase";
import type { NoteRepo } from "../notes/NoteRepo";
import { equals } from "../RecordFilter";
import { removeLocalImage } from "../removeLocalImage";
import type { BookRepo } from "./BookRepo";
import type { TouchBookGroupsUseCase } from "./TouchBookGroupsUseCase";

/** Deletes a book with its notes, and with its cover unless another book shows the same one. */
export class DeleteBookUseCase {
  constructor(
    private readonly books: BookRepo,
    private readonly notes: NoteRepo,
    private readonly touchBookGroups: TouchBookGroupsUseCase,
    private readonly deleteNote: DeleteNoteUseCase,
    private readonly files: FileStore,
  ) {}

  async call(book: KeyedRecord<string, BookModel>): Promise<void> {
    await this.touchBookGroups.call(book.value);
    for (const note of await this.notes.find({ filter: equals("bid", book.key) })) {
      await this.deleteNote.call(note);
    }
    if (!(await this.books.isCoverShared(book))) await removeLocalImage(this.files, book.value.image);
    await this.books.remove(book);
  }
}
