import { BookModel } from "@/model/books/BookModel";
import type { BookSearchResult } from "@/model/books/BookSearchResult";
import { formatYmdSlash } from "@/model/books/publicationDate";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { joinWords } from "@/model/words";
import { translate } from "@/text/texts";
import { pageTypeFor } from "../form/pageTypeFor";
import type { AddTarget } from "./AddTarget";

/** What the reader has looked for in vain. */
export interface KnownOfBook {
  title?: string;
  isbn?: string;
}

/** A book to be typed in, as the reader's settings begin one. */
export function newBookFromSettings(
  { defaultBookType, defaultPageType, defaultLanguage }: SettingsModel,
  target: AddTarget = {},
  { title = "", isbn = "" }: KnownOfBook = {},
): BookModel {
  const book = new BookModel(title, {
    isbn,
    bookType: defaultBookType,
    pageType: defaultPageType,
    language: defaultLanguage,
    totalPage: 0,
  });
  return addTo(book, target);
}

/** A book as an on-line search found it. */
export function newBookFromSearchResult(
  settings: SettingsModel,
  result: BookSearchResult,
  target: AddTarget = {},
): BookModel {
  const { authors, translators, illustrators, narrators, publisher, isbn, description, page } = result;
  const { defaultBookType: bookType, defaultPageType, defaultLanguage, autoTag } = settings;
  const pageType = pageTypeFor(bookType, defaultPageType, settings);
  const book = new BookModel(result.title, {
    authors,
    translators,
    illustrators,
    narrators,
    publisher,
    isbn,
    description,
    bookType,
    pageType,
    publicationDate: formatYmdSlash(result.publicationDate),
    language: defaultLanguage,
    image: result.detailImage || result.image,
    link: result.detailLinks[0] ?? "",
    // Nobody knows yet how long it plays.
    totalPage: pageType === "TIME" ? 0 : page,
    realTotalPage: page,
    tags: autoTag ? tagsOf(result.categories) : "",
  });
  return addTo(book, target);
}

function tagsOf(categories: readonly string[]): string {
  const names = categories.map((category) => category.replaceAll(/\s/g, ""));
  return joinWords(names.filter((name) => name !== "").map((name) => `#${name}`));
}

/** Another edition of a book, say: all that describes it, and nothing that happened to it. */
export function copyBook(book: BookModel): BookModel {
  const { image, authors, translators, illustrators, narrators, publisher, isbn, publicationDate } = book;
  const { language, description, link, tags, bookType, pageType, totalPage, realTotalPage, wishlist } = book;
  return new BookModel(`${book.title} (${translate("books.copy.titleSuffix")})`, {
    image,
    authors,
    translators,
    illustrators,
    narrators,
    publisher,
    isbn,
    publicationDate,
    language,
    description,
    link,
    tags,
    bookType,
    pageType,
    totalPage,
    realTotalPage,
    wishlist,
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
