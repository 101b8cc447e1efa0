import type { BookEntry } from "@/model/books/BookEntry";
import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { NoteRepo } from "../notes/NoteRepo";
import { inList } from "../RecordFilter";
import { removeLocalImage } from "../removeLocalImage";
import { BookRepo } from "./BookRepo";
import { removeUnusedCover } from "./removeUnusedCover";
import { TouchBookGroupsUseCase } from "./TouchBookGroupsUseCase";

/** Deletes books with their notes, and with their covers unless another book shows the same one. */
export class DeleteBookUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly notes = locate(NoteRepo),
    private readonly touchBookGroups = locate(TouchBookGroupsUseCase),
    private readonly files = locate(FileStore),
  ) {}

  /** All of them, or none. */
  async call(...books: BookEntry[]): Promise<void> {
    const notes = await this.notes.inTurn(async () => {
      const ofBooks = await this.notes.find({
        filter: inList(
          "bid",
          books.map(({ key }) => key),
        ),
      });
      const removal = await this.notes.prepareRemoval(ofBooks);
      const options = { along: () => removal };
      await this.books.remove(
        books,
        this.touchBookGroups.along(() => books.map(({ value }) => value), options),
      );
      return ofBooks;
    });

    const images = notes.flatMap(({ value }) => value.images);
    for (const image of images) await removeLocalImage(this.files, image);
    for (const { value } of books) await removeUnusedCover(this.books, this.files, value.image);
  }
}
