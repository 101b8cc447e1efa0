import type { BookModel } from "@/model/books/BookModel";
import type { BookType } from "@/model/books/BookType";
import { type PageType, pageTypesForBookType } from "@/model/books/PageType";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { pageTypeFor } from "./pageTypeFor";
import type { BookLength } from "./recountBook";

/** In which form a book is read, and how long it is, as the reader enters it. */
export interface BookLengthForm {
  bookType: BookType;
  pageType: PageType;
  /** The pages of the printed book, or its episodes. */
  pages: number;
  /** How long it plays, in seconds; for books that are counted by it. */
  time: number;
}

export function lengthFormOf({ bookType, pageType, totalPage, realTotalPage }: BookModel): BookLengthForm {
  const isOffered = pageTypesForBookType(bookType).includes(pageType);
  return {
    bookType,
    pageType: isOffered ? pageType : "PAGE",
    pages: pageType === "PAGE" || pageType === "EPISODE" ? totalPage : realTotalPage,
    time: pageType === "TIME" ? totalPage : 0,
  };
}

/** The same book in another form, counted as the reader counts such books. */
export function withBookType(
  form: BookLengthForm,
  bookType: BookType,
  settings: SettingsModel,
): BookLengthForm {
  if (bookType === form.bookType) return form;
  return { ...form, bookType, pageType: pageTypeFor(bookType, form.pageType, settings) };
}

/** What a book stores of it. */
export function lengthFields({ bookType, pageType, pages, time }: BookLengthForm): BookLength {
  const totals: Record<PageType, number> = { PAGE: pages, EPISODE: pages, PERCENT: 100, TIME: time };
  return { bookType, pageType, totalPage: totals[pageType], realTotalPage: pages };
}
