import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { FileStore } from "@/platform/FileStore";
import type { NoteRepo } from "../notes/NoteRepo";
import { inList } from "../RecordFilter";
import { removeLocalImage } from "../removeLocalImage";
import type { BookRepo } from "./BookRepo";
import { removeUnusedCover } from "./removeUnusedCover";
import type { TouchBookGroupsUseCase } from "./TouchBookGroupsUseCase";

type BookRecord = KeyedRecord<string, BookModel>;

/** Deletes books with their notes, and with their covers unless another book shows the same one. */
export class DeleteBookUseCase {
  constructor(
    private readonly books: BookRepo,
    private readonly notes: NoteRepo,
    private readonly touchBookGroups: TouchBookGroupsUseCase,
    private readonly files: FileStore,
  ) {}

  /** All of them, or none. */
  async call(...books: BookRecord[]): Promise<void> {
    await this.touchBookGroups.call(...books.map(({ value }) => value));
    const notes = await this.notes.inTurn(async () => {
      const ofBooks = await this.notes.find({
        filter: inList(
          "bid",
          books.map(({ key }) => key),
        ),
      });
      const removal = await this.notes.prepareRemoval(ofBooks);
      await this.books.remove(books, { along: () => removal });
      return ofBooks;
    });

    const images = notes.flatMap(({ value }) => value.images);
    for (const image of images) await removeLocalImage(this.files, image);
    for (const { value } of books) await removeUnusedCover(this.books, this.files, value.image);
  }
}
