import type { BookType } from "@/model/books/BookType";
import { type PageType, pageTypesForBookType } from "@/model/books/PageType";
import type { SettingsModel } from "@/model/settings/SettingsModel";

/** What a book of a type is counted in: what the reader set for such books, else the given unit where it is offered. */
export function pageTypeFor(
  bookType: BookType,
  pageType: PageType,
  { pageTypeForEBook, pageTypeForAudioBook }: SettingsModel,
): PageType {
  const ownTypes: Partial<Record<BookType, PageType>> = {
    eBook: pageTypeForEBook,
    audioBook: pageTypeForAudioBook,
  };
  const wanted = ownTypes[bookType] ?? pageType;
  return pageTypesForBookType(bookType).includes(wanted) ? wanted : "PAGE";
}
