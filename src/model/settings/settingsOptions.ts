/** The fixed choices behind the settings, as they are stored; lists are in the order in which they are offered. */

export type CalendarWhenToShow = "loggedDate" | "endDate" | "startToEndDate";
/**
 * "as const" keeps the literal texts, from which the type below is made. The whole list is also
 * the default of calendar_when_to_show_logged_detail, unless an older choice names a single kind.
 */
export const CALENDAR_LOGGED_DATE_KINDS = ["note", "page", "timer", "start", "end"] as const;
export type CalendarLoggedDateKind = (typeof CALENDAR_LOGGED_DATE_KINDS)[number];
export type CalendarBooksOnOneDate = "stack" | "grid" | "gridAndStack";
export type CalendarDayOrder = "mondayFirst" | "sundayFirst";

/**
 * Also the default of book_add_methods, so a method added here reaches readers without a stored
 * list.
 */
export const BOOK_ADD_METHODS = ["search", "barcode", "input"] as const;
export type BookAddMethod = (typeof BOOK_ADD_METHODS)[number];
export const NOTE_ADD_METHODS = ["inputYourself", "ocrFromCamera", "ocrFromGallery"] as const;
export type NoteAddMethod = (typeof NOTE_ADD_METHODS)[number];
export type OcrCameraType = "silentCamera" | "defaultCamera";

/**
 * Also the order in which normalizeBookInfoOrder appends rows that a stored order lacks: a new row
 * comes after the reader's own, wherever it stands here.
 */
export const BOOK_INFO_ROWS = [
  "bookType",
  "pageType",
  "totalPages",
  "isbn",
  "translators",
  "illustrators",
  "narrators",
  "language",
  "publicationDate",
  "rental",
  "purchase",
  "createdAt",
] as const;
export type BookInfoRow = (typeof BOOK_INFO_ROWS)[number];

/**
 * "etc" must stay: defaultSearchLanguage falls back on it for a language that is not listed.
 */
export const SEARCH_LANGUAGES = ["ko", "en", "es", "de", "zh", "ru", "ja", "it", "fr", "etc"] as const;
export type SearchLanguage = (typeof SEARCH_LANGUAGES)[number];
export type SearchBookType = "paperBook" | "eBook";

export type BooksLayout = "grid" | "list";
export type DeleteModalType = "withNumber" | "withoutNumber";
export type ImageRefetchStatus = "notYet" | "refetching" | "done";
export type PageInputMethod = "numberPicker" | "input";
export type ReadingProgressDisplayMethod = "withTotalPage" | "withPercent";
export type ReadingSpeedFormat = "pagesPerHour" | "pagesPerMinute";
export type SingleSelectUiStyle = "spinner" | "singleSelectTextWrap";
export type StreakType = "daily" | "weekly";
