import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { isSameValue } from "@/model/isSameValue";
import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { ChangeBookWithNotesUseCase } from "@/storage/books/ChangeBookWithNotesUseCase";
import { removeUnusedCover } from "@/storage/books/removeUnusedCover";
import { FindSeriesByNameUseCase } from "@/storage/groups/seriesUseCases";
import { type BookFormState, bookFormOf } from "./BookFormState";
import { lengthFields } from "./BookLengthForm";
import { describingFields, seriesFields } from "./bookFields";
import { type BookLength, recountBook } from "./recountBook";
import { withStoredCover } from "./storeCover";

/** Stores what the reader changed in the form of a book. What was changed elsewhere since it was opened stays. */
export class SaveEditedBookUseCase {
  constructor(
    private readonly changeBook = locate(ChangeBookWithNotesUseCase),
    private readonly series = locate(FindSeriesByNameUseCase),
    private readonly books = locate(BookRepo),
    private readonly files = locate(FileStore),
  ) {}

  /** Takes the book as it was when the form was opened. Null when it is gone. */
  async call({ key, value: opened }: BookEntry, form: BookFormState): Promise<BookEntry | null> {
    const before = bookFormOf(opened);
    let coverBefore = "";
    const saved = await withStoredCover(this.books, this.files, form, async () => {
      const changes = differences(describingFields(form), describingFields(before));
      if (!isSameValue(seriesPart(form), seriesPart(before))) {
        Object.assign(changes, await seriesFields(form, opened, this.series));
      }
      const length = lengthChanges(lengthFields(form), opened);
      const { book } = await this.changeBook.call(key, (book) => {
        coverBefore = book.image;
        Object.assign(book, changes);
        if (Object.keys(length).length > 0) recountBook(book, length);
      });
      return book;
    });
    await removeUnusedCover(this.books, this.files, coverBefore);
    return saved;
  }
}

function seriesPart({ isSeries, seriesName, seriesNumber }: BookFormState) {
  return isSeries && [seriesName.trim(), seriesNumber];
}

/** A total means nothing without its unit: both are changed, or none. */
function lengthChanges(length: BookLength, opened: BookModel): Partial<BookLength> {
  const changes = differences(length, opened);
  const { pageType, totalPage } = length;
  return "pageType" in changes || "totalPage" in changes ? { ...changes, pageType, totalPage } : changes;
}

/** The fields that hold something else than before. */
function differences<F extends Partial<BookModel>>(now: F, before: F): Partial<F> {
  const names = Object.keys(now) as (keyof F)[];
  return Object.fromEntries(
    names.filter((name) => !isSameValue(now[name], before[name])).map((name) => [name, now[name]]),
  ) as Partial<F>;
}
