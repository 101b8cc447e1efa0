import { BookModel } from "@/model/BookModel";
import type { SettingsModel } from "@/model/SettingsModel";
import { translate } from "@/text/texts";
import type { AddTarget } from "./AddTarget";

/** A book to be typed in, as the reader's settings begin one. */
export function newBookFromSettings(
  { defaultBookType, defaultPageType, defaultLanguage }: SettingsModel,
  target: AddTarget = {},
  title = "",
): BookModel {
  const book = new BookModel(title, {
    bookType: defaultBookType,
    pageType: defaultPageType,
    language: defaultLanguage,
    totalPage: 0,
  });
  return addTo(book, target);
}

/** Another edition of a book, say: all that describes it, and nothing that happened to it. */
export function copyBook(book: BookModel): BookModel {
  const { image, authors, translators, illustrators, narrators, publisher, isbn, publicationDate } = book;
  const { language, description, link, tags, bookType, pageType, totalPage, realTotalPage, wishlist } = book;
  return new BookModel(`${book.title} (${translate("books.copy.titleSuffix")})`, {
    ...{ image, authors, translators, illustrators, narrators, publisher, isbn, publicationDate },
    ...{ language, description, link, tags, bookType, pageType, totalPage, realTotalPage, wishlist },
  });
}

function addTo(book: BookModel, { collection, series, isWish = false }: AddTarget): BookModel {
  book.wishlist = isWish;
  if (collection) book.collectionKeys = [collection.key];
  if (series) {
    // The reader says which number it has.
    Object.assign(book, { series, seriesKey: series.key, seriesNumber: -1 });
  }
  return book;
}
