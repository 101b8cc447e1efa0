import type { BookEntry } from "@/model/books/BookEntry";
import { BookModel } from "@/model/books/BookModel";
import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { ChangeReadingsUseCase } from "@/reading/steps/ChangeReadingsUseCase";
import { AddBookUseCase } from "@/storage/books/AddBookUseCase";
import { BookRepo } from "@/storage/books/BookRepo";
import { FindSeriesByNameUseCase } from "@/storage/groups/seriesUseCases";
import { findCollections } from "../collections/findCollections";
import type { BookFormState } from "./BookFormState";
import { lengthFields } from "./BookLengthForm";
import { describingFields, seriesFields } from "./bookFields";
import { firstReadingOf } from "./ReadStatusFormState";
import { withStoredCover } from "./storeCover";

/** Puts a new book on the shelf, with its first reading. */
export class SaveNewBookUseCase {
  constructor(
    private readonly addBook = locate(AddBookUseCase),
    private readonly series = locate(FindSeriesByNameUseCase),
    private readonly changeReadings = locate(ChangeReadingsUseCase),
    private readonly books = locate(BookRepo),
    private readonly files = locate(FileStore),
  ) {}

  /** `begun` is the book as the form was opened with it; it is left as it is. */
  async call(begun: BookModel, form: BookFormState): Promise<BookEntry> {
    const added = await withStoredCover(this.books, this.files, form, async () => {
      const book = BookModel.fromJson(begun.toJson());
      Object.assign(
        book,
        describingFields(form),
        lengthFields(form),
        await seriesFields(form, begun, this.series),
      );
      book.wishlist = form.wishlist;
      // One may have been deleted while the form was open.
      book.collectionKeys = (await findCollections(form.collectionKeys)).map(({ key }) => key);
      book.tags = form.tags;
      book.purchases = [...form.purchases];
      book.rentals = [...form.rentals];
      book.refreshNearestReturnDue();
      book.updateLastPurchase();
      if (form.reading.status === "DONE") book.curPage = book.totalPage;
      if (form.reading.status !== "NOT_STARTED") book.replaceRead(firstReadingOf(form.reading, book));
      return this.addBook.call(book);
    });
    const reason = ({ DONE: "readDone", GIVE_UP: "giveUp" } as Record<string, string>)[form.reading.status];
    if (reason) this.changeReadings.announce({ reason, book: added, additionalInfo: { isNewlyDone: true } });
    return added;
  }
}
