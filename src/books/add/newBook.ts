import { BookModel } from "@/model/BookModel";
import type { SettingsModel } from "@/model/SettingsModel";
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

function addTo(book: BookModel, { collection, series, isWish = false }: AddTarget): BookModel {
  book.wishlist = isWish;
  if (collection) book.collectionKeys = [collection.key];
  if (series) {
    // The reader says which number it has.
    Object.assign(book, { series, seriesKey: series.key, seriesNumber: -1 });
  }
  return book;
}
